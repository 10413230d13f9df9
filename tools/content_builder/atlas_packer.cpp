#include "tools/content_builder/atlas_packer.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

#include "engine/graphics/atlas/atlas_file.h"
#include "tools/drawing/for_each.h"

namespace {
std::vector<std::string> Documents(const PictureGroup& group) {
  std::vector<std::string> documents(group.pictures.size());
  ForEach(documents.size(),
          [&](size_t i) { documents[i] = SvgDocument(group.pictures[i].draw(), group.pictures[i].frame); });
  return documents;
}

struct Drawn {
  AtlasPicture place;
  Image image;
};

// Leaves out the transparent margin.
void Trim(Drawn& drawn) {
  const Image& image = drawn.image;
  int left = image.width, right = 0, top = image.height, bottom = 0;
  for (int y = 0; y < image.height; y++)
    for (int x = 0; x < image.width; x++)
      if (image.pixels[size_t(y * image.width + x) * 4 + 3]) {
        left = std::min(left, x), right = std::max(right, x + 1);
        top = std::min(top, y), bottom = std::max(bottom, y + 1);
      }
  if (right == 0) return;
  drawn.place.left = uint16_t(left), drawn.place.width = uint16_t(right - left);
  drawn.place.top = uint16_t(top), drawn.place.height = uint16_t(bottom - top);
}

Drawn Draw(const Picture& picture, const std::string& document, const PictureGroup& group) {
  double scale = group.pixelsPerUnit;
  const Frame& f = picture.frame;
  Drawn drawn{{.name = picture.name},
              Render(document, int(std::lround(f.width * scale)), int(std::lround(f.height * scale)))};
  AtlasPicture& place = drawn.place;
  place.fullWidth = uint16_t(drawn.image.width), place.fullHeight = uint16_t(drawn.image.height);
  place.pixelsPerUnit = float(scale * group.unitsPerUnit);
  place.pivot = {float(-f.x / f.width), float((f.y + f.height) / f.height)};
  auto pixels = [&](double units) { return uint16_t(std::lround(units * scale)); };
  place.border = {pixels(picture.border.left), pixels(picture.border.top), pixels(picture.border.right),
                  pixels(picture.border.bottom)};
  Trim(drawn);
  return drawn;
}

void Copy(const Drawn& drawn, AtlasPage& page) {
  const AtlasPicture& p = drawn.place;
  for (int y = 0; y < p.height; y++)
    std::memcpy(&page.pixels[(size_t(p.y + y) * page.width + p.x) * 4],
                &drawn.image.pixels[(size_t(p.top + y) * p.fullWidth + p.left) * 4], size_t(p.width) * 4);
}

// Lays as many as fit on a page of that size; true when all do.
bool Lay(std::vector<stbrp_rect>& rects, int width, int height) {
  std::vector<stbrp_node> nodes(size_t(width), stbrp_node{});
  stbrp_context context;
  stbrp_init_target(&context, width, height, nodes.data(), width);
  return stbrp_pack_rects(&context, rects.data(), int(rects.size()));
}

AtlasPage MakePage(std::vector<stbrp_rect>& rects, std::vector<Drawn>& pictures, uint16_t index) {
  constexpr std::pair<int, int> sizes[] = {{256, 256},   {512, 256},   {512, 512},   {1024, 512}, {1024, 1024},
                                           {1536, 1024}, {1536, 1536}, {2048, 1536}, {2048, 2048}};
  for (auto [width, height] : sizes)
    if (Lay(rects, width, height)) break;
  AtlasPage page;
  for (const stbrp_rect& r : rects) {
    if (!r.was_packed) continue;
    AtlasPicture& p = pictures[size_t(r.id)].place;
    p.page = index, p.x = uint16_t(r.x), p.y = uint16_t(r.y);
    page.width = std::max(page.width, uint16_t(p.x + p.width)),
    page.height = std::max(page.height, uint16_t(p.y + p.height));
  }
  page.pixels.resize(size_t(page.width) * page.height * 4);
  for (const stbrp_rect& r : rects)
    if (r.was_packed) Copy(pictures[size_t(r.id)], page);
  return page;
}
}  // namespace

std::string AtlasIngredients(const PictureGroup& group) {
  std::string all = Way("atlas 1 ", group.pixelsPerUnit, group.unitsPerUnit, "\n");  // count up when this file changes
  std::vector<std::string> documents = Documents(group);
  for (size_t i = 0; i < documents.size(); i++) {
    const auto& [left, top, right, bottom] = group.pictures[i].border;
    all += group.pictures[i].name + Way(" ", left, top, right, bottom, "\n") + documents[i];
  }
  return all;
}

void MakeAtlas(const PictureGroup& group, const std::filesystem::path& file) {
  // Two names for the same drawing share its place.
  std::vector<std::string> documents = Documents(group);
  std::map<std::string_view, size_t> firstWith;
  std::vector<size_t> different, twin(documents.size());
  for (size_t i = 0; i < documents.size(); i++) {
    twin[i] = firstWith.try_emplace(documents[i], i).first->second;
    if (twin[i] == i) different.push_back(i);
  }
  std::vector<Drawn> pictures(documents.size());
  ForEach(different.size(), [&](size_t n) {
    size_t i = different[n];
    pictures[i] = Draw(group.pictures[i], documents[i], group);
  });

  std::vector<stbrp_rect> rects;
  for (size_t i : different) {
    const AtlasPicture& p = pictures[i].place;
    if (p.width > AtlasFile::maxPageSize || p.height > AtlasFile::maxPageSize)
      throw std::runtime_error("The picture " + p.name + " is larger than a page; draw it in parts");
    if (p.width) rects.push_back({.id = int(i), .w = p.width + AtlasFile::air, .h = p.height + AtlasFile::air});
  }
  std::vector<AtlasPage> pages;
  while (!rects.empty()) {
    pages.push_back(MakePage(rects, pictures, uint16_t(pages.size())));
    std::erase_if(rects, [](const stbrp_rect& r) { return r.was_packed; });
  }
  std::vector<AtlasPicture> places;
  for (size_t i = 0; i < pictures.size(); i++) {
    places.push_back(pictures[twin[i]].place);
    places.back().name = group.pictures[i].name;
  }
  AtlasFile::Write(file, places, pages);
}
