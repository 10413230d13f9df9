#include "tools/contact_sheet/sheets.h"

#include "tools/drawing/for_each.h"
#include "tools/pictures/pictures.h"
#include "tools/story/story.h"

namespace {
// Stretches a nine-slice picture as the game does.
Image Stretch(const Image& from, const Picture& picture, int width, int height) {
  auto place = [](int at, int size, int fromSize, double start, double end) {
    if (at < start) return at;
    if (at >= size - end) return fromSize - size + at;
    return int(start + (at - start) * (fromSize - start - end) / (size - start - end));
  };
  const auto& b = picture.border;
  Image to{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      int fromX = place(x, width, from.width, b.left, b.right), fromY = place(y, height, from.height, b.top, b.bottom);
      std::memcpy(&to.pixels[size_t(y * width + x) * 4], &from.pixels[size_t(fromY * from.width + fromX) * 4], 4);
    }
  return to;
}

void BlendOnto(const Image& picture, Image& onto, int left, int top) {
  for (int y = std::max(0, -top); y < std::min(picture.height, onto.height - top); y++)
    for (int x = std::max(0, -left); x < std::min(picture.width, onto.width - left); x++) {
      const uint8_t* from = &picture.pixels[size_t(y * picture.width + x) * 4];
      uint8_t* to = &onto.pixels[size_t((top + y) * onto.width + left + x) * 4];
      for (int i = 0; i < 4; i++) to[i] = uint8_t(from[i] + to[i] * (255 - from[3]) / 255);
    }
}

struct Cell {
  Image image;
  double x = 0, y = 0, width = 0;
};

}  // namespace

// All pictures of a group with their names, in rows.
Image GroupSheet(const PictureGroup& group, double largest) {
  std::vector<Cell> cells(group.pictures.size());
  ForEach(cells.size(), [&](size_t i) {
    const Picture& p = group.pictures[i];
    double scale = std::min({1., largest / p.frame.width, largest / p.frame.height});
    if (p.border.left > 0) scale = 1;
    cells[i].image = Render(p.draw(), p.frame, scale);
    if (p.border.left > 0)
      cells[i].image = Stretch(cells[i].image, p, int(p.border.left + p.border.right + 90),
                               int(p.border.top + p.border.bottom + 24));
    cells[i].width = std::max(double(cells[i].image.width), 7.5 * double(p.name.size() - p.name.find('/')));
  });
  constexpr double width = 1600, gap = 14, label = 24;
  double x = gap, y = gap, rowHeight = 0;
  for (Cell& cell : cells) {
    if (x + cell.width > width) x = gap, y += rowHeight + label + gap, rowHeight = 0;
    cell.x = x, cell.y = y;
    x += cell.width + gap;
    rowHeight = std::max(rowHeight, double(cell.image.height));
  }
  double height = y + rowHeight + label + gap;
  Drawing names = Rect(0, 0, width, height, 0, VerticalGradient({"#2f7fc4", "#32338c"}));
  for (size_t i = 0; i < cells.size(); i++) {
    const std::string& name = group.pictures[i].name;
    names += Text(cells[i].x + cells[i].width / 2, cells[i].y + cells[i].image.height + 16,
                  name.substr(name.find('/') + 1), {.size = 13});
  }
  Image sheet = Render(names, {0, 0, width, height});
  for (const Cell& cell : cells)
    BlendOnto(cell.image, sheet, int(cell.x + (cell.width - cell.image.width) / 2), int(cell.y));
  return sheet;
}

std::map<std::string, Sheet> Sheets() {
  std::map<std::string, Sheet> sheets;
  for (auto groups : {AllPictures, StoryPictures})
    for (const PictureGroup& group : groups())
      sheets[group.name] = [group](const std::vector<std::string>& words) {
        return GroupSheet(group, words.empty() ? 300 : std::stod(words[0]));
      };
  AddCharacterSheets(sheets);
  return sheets;
}
