#include "engine/text/font.h"

#include <harfbuzz/hb-ot.h>
#include <harfbuzz/hb.h>

#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/text/line_breaks.h"

namespace {

// Fonts of the machine by file name. The folders are searched once, when the first font is opened.
const std::map<std::string, std::string>& FontFiles() {
  static const auto files = [] {
    std::map<std::string, std::string> found;
    const char* home = std::getenv("HOME");
    for (std::string folder : {std::string("/usr/share/fonts"), std::string("/usr/local/share/fonts"),
                               std::string(home ? home : "/") + "/.local/share/fonts"}) {
      std::error_code error;
      std::filesystem::recursive_directory_iterator walk(
          folder, std::filesystem::directory_options::skip_permission_denied, error),
          end;
      for (; !error && walk != end; walk.increment(error)) found.emplace(walk->path().filename(), walk->path());
    }
    return found;
  }();
  return files;
}

struct Pen {  // converts an outline to straight lines, fine enough for a distance field
  std::vector<Line> lines;
  Vec2 start, at;
  float scale;

  void To(Vec2 p) {
    if (p == at) return;
    lines.push_back({at, p});
    at = p;
  }
  void Curve(Vec2 a, Vec2 b, Vec2 end) {
    Vec2 from = at;
    float bend = std::max((from - a * 2 + b).Length(), (a - b * 2 + end).Length());
    int steps = std::clamp(int(std::ceil(std::sqrt(bend * 8))), 1, 24);  // accurate to a tenth of a pixel
    for (int i = 1; i <= steps; ++i) {
      float t = float(i) / steps, u = 1 - t;
      To(from * (u * u * u) + a * (3 * u * u * t) + b * (3 * u * t * t) + end * (t * t * t));
    }
  }
};

hb_draw_funcs_t* PenFunctions() {
  static hb_draw_funcs_t* functions = [] {
    hb_draw_funcs_t* f = hb_draw_funcs_create();
    hb_draw_funcs_set_move_to_func(
        f,
        [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x, float y, void*) {
          Pen& pen = *static_cast<Pen*>(data);
          pen.start = pen.at = Vec2{x, y} * pen.scale;
        },
        nullptr, nullptr);
    hb_draw_funcs_set_line_to_func(
        f,
        [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x, float y, void*) {
          Pen& pen = *static_cast<Pen*>(data);
          pen.To(Vec2{x, y} * pen.scale);
        },
        nullptr, nullptr);
    hb_draw_funcs_set_quadratic_to_func(
        f,
        [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float cx, float cy, float x, float y, void*) {
          Pen& pen = *static_cast<Pen*>(data);
          Vec2 c = Vec2{cx, cy} * pen.scale, end = Vec2{x, y} * pen.scale;
          pen.Curve(Lerp(pen.at, c, 2 / 3.f), Lerp(end, c, 2 / 3.f), end);
        },
        nullptr, nullptr);
    hb_draw_funcs_set_cubic_to_func(
        f,
        [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float ax, float ay, float bx, float by, float x, float y,
           void*) {
          Pen& pen = *static_cast<Pen*>(data);
          pen.Curve(Vec2{ax, ay} * pen.scale, Vec2{bx, by} * pen.scale, Vec2{x, y} * pen.scale);
        },
        nullptr, nullptr);
    hb_draw_funcs_set_close_path_func(
        f,
        [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, void*) {
          Pen& pen = *static_cast<Pen*>(data);
          pen.To(pen.start);
        },
        nullptr, nullptr);
    return f;
  }();
  return functions;
}

}  // namespace

struct Font::Impl {
  hb_font_t* font = nullptr;
  hb_buffer_t* buffer = hb_buffer_create();
  float unit = 1;  // the font file's unit, as a fraction of the font size
  ~Impl() {
    hb_buffer_destroy(buffer);
    hb_font_destroy(font);
  }
};

Font::Font(std::unique_ptr<Impl> impl) : impl(std::move(impl)) {}
Font::~Font() = default;

std::unique_ptr<Font> Font::Open(const std::string& name) {
  size_t mark = name.find('#');
  auto file = FontFiles().find(name.substr(0, mark));
  if (file == FontFiles().end()) return nullptr;
  hb_blob_t* blob = hb_blob_create_from_file_or_fail(file->second.c_str());
  if (!blob) return nullptr;
  hb_face_t* face = hb_face_create(blob, mark == std::string::npos ? 0 : std::atoi(name.c_str() + mark + 1));
  hb_blob_destroy(blob);
  auto impl = std::make_unique<Impl>();
  impl->font = hb_font_create(face);
  impl->unit = 1.f / hb_face_get_upem(face);
  bool any = hb_face_get_glyph_count(face) > 0;
  hb_face_destroy(face);
  return any ? std::unique_ptr<Font>(new Font(std::move(impl))) : nullptr;
}

bool Font::Has(char32_t character) const {
  hb_codepoint_t glyph;
  if (!hb_font_get_nominal_glyph(impl->font, character, &glyph)) return false;
  if (IsSpace(character)) return true;
  hb_glyph_extents_t extents;  // some fonts have empty shapes in place of letters they lack
  return hb_font_get_glyph_extents(impl->font, glyph, &extents) && extents.width != 0;
}

float Font::CapitalBottom() const {
  hb_codepoint_t glyph;
  hb_glyph_extents_t extents;
  const bool known =
      hb_font_get_nominal_glyph(impl->font, 'H', &glyph) && hb_font_get_glyph_extents(impl->font, glyph, &extents);
  return known ? float(extents.y_bearing + extents.height) * impl->unit : 0;
}

void Font::Shape(std::span<const char32_t> text, size_t from, size_t to, std::vector<ShapedLetter>& letters) const {
  hb_buffer_t* buffer = impl->buffer;
  hb_buffer_clear_contents(buffer);
  hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_CHARACTERS);
  hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(text.data()), int(text.size()),
                           unsigned(from), int(to - from));
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_shape(impl->font, buffer, nullptr, 0);
  unsigned count;
  const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* place = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i)
    letters.push_back({info[i].codepoint, info[i].cluster,
                       Vec2{float(place[i].x_offset), float(place[i].y_offset)} * impl->unit,
                       place[i].x_advance * impl->unit});
}

DistanceField Font::Draw(uint32_t glyph) const {
  Pen pen{.scale = impl->unit * DistanceField::PixelsPerSize};
  hb_font_get_glyph_shape(impl->font, glyph, PenFunctions(), &pen);
  return DrawDistanceField(pen.lines);
}
