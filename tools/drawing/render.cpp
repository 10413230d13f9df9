#include <librsvg/rsvg.h>

#include "tools/drawing/drawing.h"

namespace {
// Converts between Cairo's BGRA and our RGBA, in both directions.
void SwapRedAndBlue(const uint8_t* from, uint8_t* to, int count) {
  for (int i = 0; i < count; i++, from += 4, to += 4) {
    uint32_t pixel;
    std::memcpy(&pixel, from, 4);
    pixel = (pixel & 0xff00ff00u) | (pixel >> 16 & 0xff) | (pixel & 0xff) << 16;
    std::memcpy(to, &pixel, 4);
  }
}
using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
}  // namespace

Drawing PictureFile(const std::string& file, Frame frame) {
  gchar* content = nullptr;
  gsize size = 0;
  if (!g_file_get_contents(file.c_str(), &content, &size, nullptr))
    throw std::runtime_error("Can't read the picture " + file);
  gchar* text = g_base64_encode(reinterpret_cast<const guchar*>(content), size);
  std::string image =
      SvgText("<image x=\"", frame.x, "\" y=\"", frame.y, "\" width=\"", frame.width, "\" height=\"", frame.height) +
      "\" preserveAspectRatio=\"none\" href=\"data:image/" + (file.ends_with(".svg") ? "svg+xml" : "png") + ";base64," +
      text + "\"/>";
  g_free(text), g_free(content);
  return Drawing(image);
}

static void Refuse(GError* error) {
  std::string message = error ? error->message : "unknown fault";
  g_clear_error(&error);
  throw std::runtime_error("A drawing can't be rendered: " + message);
}

SvgRenderer::SvgRenderer(const std::string& svg) {
  GError* error = nullptr;
  handle = {rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), [](auto* one) {
              if (one) g_object_unref(one);
            }};
  if (!handle) Refuse(error);
}

Image SvgRenderer::Render(int fullWidth, int fullHeight, PixelRect part) const {
  GError* error = nullptr;
  Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, part.width, part.height), cairo_surface_destroy);
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> brush(cairo_create(surface.get()), cairo_destroy);
  cairo_set_tolerance(brush.get(), 0.2);  // the default of 0.1 pixels is slower, and looks the same
  RsvgRectangle whole{double(-part.left), double(-part.top), double(fullWidth), double(fullHeight)};
  if (!rsvg_handle_render_document(handle.get(), brush.get(), &whole, &error)) Refuse(error);
  cairo_surface_flush(surface.get());
  auto [left, top, width, height] = part;
  Image image{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
  const uint8_t* row = cairo_image_surface_get_data(surface.get());
  for (int y = 0; y < height; y++, row += cairo_image_surface_get_stride(surface.get()))
    SwapRedAndBlue(row, image.pixels.data() + size_t(y) * size_t(width) * 4, width);
  return image;
}

void SavePng(const Image& image, const std::string& file) {
  std::vector<uint8_t> pixels(image.pixels.size());
  SwapRedAndBlue(image.pixels.data(), pixels.data(), image.width * image.height);
  Surface surface(cairo_image_surface_create_for_data(pixels.data(), CAIRO_FORMAT_ARGB32, image.width, image.height,
                                                      image.width * 4),
                  cairo_surface_destroy);
  if (cairo_surface_write_to_png(surface.get(), file.c_str()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error("Can't write " + file);
}
