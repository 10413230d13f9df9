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

struct RenderedPicture {
  AtlasPicture place;
  Image image;  // the visible part of the picture
};

Image Crop(const Image& image, PixelRect part) {
  Image cropped{part.width, part.height, std::vector<uint8_t>(size_t(part.width) * size_t(part.height) * 4)};
  for (int y = 0; y < part.height; y++)
    std::memcpy(&cropped.pixels[size_t(y) * size_t(part.width) * 4],
                &image.pixels[(size_t(part.top + y) * size_t(image.width) + size_t(part.left)) * 4],
                size_t(part.width) * 4);
  return cropped;
}

// The bounding box of all pixels that aren't transparent.
PixelRect VisiblePart(const Image& image) {
  int left = image.width, right = 0, top = image.height, bottom = 0;
  for (int y = 0; y < image.height; y++)
    for (int x = 0; x < image.width; x++)
      if (image.pixels[size_t(y * image.width + x) * 4 + 3]) {
        left = std::min(left, x), right = std::max(right, x + 1);
        top = std::min(top, y), bottom = std::max(bottom, y + 1);
      }
  return right ? PixelRect{left, top, right - left, bottom - top} : PixelRect{};
}

// A picture rendered at a small size, to find its visible part. Only this part is then rendered at full size, which
// saves most of the time.
struct Preview {
  SvgRenderer original;
  int width = 0, height = 0;
  PixelRect visible{};  // empty: render the whole picture
};

Preview MakePreview(const Picture& picture, const std::string& document, const PictureGroup& group) {
  const double scale = group.pixelsPerUnit * picture.resolutionScale;
  const double width = picture.frame.width * scale, height = picture.frame.height * scale;
  Preview preview{SvgRenderer(document)};
  if (group.maxPixels <= 0 && width * height < 200 * 200) return preview;
  const double smaller = std::clamp(std::min(width, height) / 24, 1., 8.);
  preview.width = int(width / smaller), preview.height = int(height / smaller);
  preview.visible = VisiblePart(preview.original.Render(preview.width, preview.height));
  return preview;
}

// The place of the visible part in the full-size picture, with a small margin.
PixelRect PartOf(const Preview& preview, int width, int height) {
  const PixelRect& visible = preview.visible;
  if (!visible.width) return {0, 0, width, height};
  auto along = [](int from, int length, int small, int full) {
    const double size = double(full) / small;
    const int start = std::max(0, int((from - 2) * size));
    return std::pair(start, std::min(full, int(std::ceil((from + length + 2) * size))) - start);
  };
  const auto [left, across] = along(visible.left, visible.width, preview.width, width);
  const auto [top, down] = along(visible.top, visible.height, preview.height, height);
  return {left, top, across, down};
}

RenderedPicture RenderPicture(const Picture& picture, const Preview& preview, const PictureGroup& group,
                              double resolutionScale) {
  double scale = group.pixelsPerUnit * picture.resolutionScale * resolutionScale;
  const Frame& f = picture.frame;
  int width = int(std::lround(f.width * scale)), height = int(std::lround(f.height * scale));
  PixelRect part = PartOf(preview, width, height);
  RenderedPicture rendered{{.name = picture.name}, preview.original.Render(width, height, part)};
  AtlasPicture& place = rendered.place;
  place.fullWidth = uint16_t(width), place.fullHeight = uint16_t(height);
  place.pixelsPerUnit =
      float(width / f.width * group.gameUnit);  // computed from the rounded size, so that the size in the game is exact
  place.pivot = {float(-f.x / f.width), float((f.y + f.height) / f.height)};
  auto pixels = [&](double units) { return uint16_t(std::lround(units * scale)); };
  place.border = {pixels(picture.border.left), pixels(picture.border.top), pixels(picture.border.right),
                  pixels(picture.border.bottom)};
  PixelRect visible = VisiblePart(rendered.image);
  place.left = uint16_t(part.left + visible.left), place.top = uint16_t(part.top + visible.top);
  place.width = uint16_t(visible.width), place.height = uint16_t(visible.height);
  rendered.image = Crop(rendered.image, visible);
  return rendered;
}

// The scale that keeps the group within its limit of pixels; 1 if the full size is within it.
double ScaleWithinLimit(const PictureGroup& group, const std::vector<std::optional<Preview>>& previews) {
  double pixels = 0;
  for (size_t i = 0; i < previews.size(); i++) {
    if (!previews[i] || !previews[i]->visible.width) continue;
    const auto& [original, width, height, visible] = *previews[i];
    const double size = group.pictures[i].frame.width * group.pixelsPerUnit * group.pictures[i].resolutionScale / width;
    pixels += (visible.width - 0.5) * (visible.height - 0.5) * size * size;  // 0.5: pixels at the edge are partly empty
  }
  return group.maxPixels > 0 && pixels > group.maxPixels ? std::sqrt(group.maxPixels / pixels) : 1;
}

void Copy(const RenderedPicture& rendered, AtlasPage& page) {
  const AtlasPicture& p = rendered.place;
  for (int y = 0; y < p.height; y++)
    std::memcpy(&page.pixels[(size_t(p.y + y) * page.width + p.x) * 4], &rendered.image.pixels[size_t(y) * p.width * 4],
                size_t(p.width) * 4);
}

// Packs as many rectangles as fit on a page of this size. Returns true if all of them fit.
bool PackRects(std::vector<stbrp_rect>& rects, int width, int height) {
  std::vector<stbrp_node> nodes(size_t(width), stbrp_node{});
  stbrp_context context;
  stbrp_init_target(&context, width, height, nodes.data(), width);
  return stbrp_pack_rects(&context, rects.data(), int(rects.size()));
}

AtlasPage MakePage(std::vector<stbrp_rect>& rects, std::vector<RenderedPicture>& pictures, uint16_t index) {
  constexpr std::pair<int, int> sizes[] = {{256, 256},   {512, 256},   {512, 512},   {1024, 512}, {1024, 1024},
                                           {1536, 1024}, {1536, 1536}, {2048, 1536}, {2048, 2048}};
  for (auto [width, height] : sizes)
    if (PackRects(rects, width, height)) break;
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
std::string BuildInputs(const PictureGroup& group) {
  constexpr const char* version = "atlas 1 ";  // increase it when rendering or packing changes, to rebuild all atlases
  std::string all = SvgText(version, group.pixelsPerUnit, group.gameUnit, "\n");
  if (group.maxPixels > 0) all += SvgText("most", group.maxPixels);
  std::vector<std::string> documents = Documents(group);
  for (size_t i = 0; i < documents.size(); i++) {
    const auto& [left, top, right, bottom] = group.pictures[i].border;
    all += group.pictures[i].name + SvgText(" ", left, top, right, bottom, "\n") + documents[i];
    if (group.pictures[i].resolutionScale != 1) all += SvgText(" fineness", group.pictures[i].resolutionScale);
  }
  return all;
}

// For each document, the index of the first document with the same text.
std::vector<size_t> FirstDuplicates(const std::vector<std::string>& documents) {
  std::map<std::string_view, size_t> firstWith;
  std::vector<size_t> duplicates;
  for (size_t i = 0; i < documents.size(); i++)
    duplicates.push_back(firstWith.try_emplace(documents[i], i).first->second);
  return duplicates;
}

// Renders the pictures with the indices `chosen`; the others stay empty.
std::vector<RenderedPicture> RenderAll(const PictureGroup& group, const std::vector<std::string>& documents,
                                       const std::vector<size_t>& chosen) {
  std::vector<std::optional<Preview>> previews(documents.size());
  ForEach(chosen.size(), [&](size_t n) {
    const size_t i = chosen[n];
    previews[i] = MakePreview(group.pictures[i], documents[i], group);
  });
  std::vector<RenderedPicture> pictures(documents.size());
  const double resolutionScale = ScaleWithinLimit(group, previews);
  ForEach(chosen.size(), [&](size_t n) {
    const size_t i = chosen[n];
    pictures[i] = RenderPicture(group.pictures[i], *previews[i], group, resolutionScale);
    previews[i].reset();
  });
  return pictures;
}

// Packs the pictures into pages, and stores each picture's page and position.
std::vector<AtlasPage> PackIntoPages(std::vector<RenderedPicture>& pictures) {
  std::vector<stbrp_rect> rects;
  for (size_t i = 0; i < pictures.size(); i++) {
    const AtlasPicture& p = pictures[i].place;
    if (p.width > AtlasFile::maxPageSize || p.height > AtlasFile::maxPageSize)
      throw std::runtime_error("The picture " + p.name + " is larger than a page; draw it in parts");
    if (p.width) rects.push_back({.id = int(i), .w = p.width + AtlasFile::gap, .h = p.height + AtlasFile::gap});
  }
  std::vector<AtlasPage> pages;
  while (!rects.empty()) {
    pages.push_back(MakePage(rects, pictures, uint16_t(pages.size())));
    std::erase_if(rects, [](const stbrp_rect& r) { return r.was_packed; });
  }
  return pages;
}
}  // namespace

BuiltFile Atlas(const std::string& path, std::function<PictureGroup()> pictures) {
  return {path + ".atlas", [pictures] { return BuildInputs(pictures()); },
          [pictures](const std::filesystem::path& file) { MakeAtlas(pictures(), file); }};
}

void MakeAtlas(const PictureGroup& group, const std::filesystem::path& file) {
  const std::vector<std::string> documents = Documents(group);
  const std::vector<size_t> duplicates = FirstDuplicates(documents);  // identical drawings are stored once
  std::vector<size_t> unique;
  for (size_t i = 0; i < duplicates.size(); i++)
    if (duplicates[i] == i) unique.push_back(i);
  std::vector<RenderedPicture> pictures = RenderAll(group, documents, unique);
  const std::vector<AtlasPage> pages = PackIntoPages(pictures);
  std::vector<AtlasPicture> places;
  for (size_t i = 0; i < pictures.size(); i++) {
    places.push_back(pictures[duplicates[i]].place);
    places.back().name = group.pictures[i].name;
  }
  AtlasFile::Write(file, places, pages);
}
