#include <GLES2/gl2.h>
#include <png.h>

#include <stdexcept>

#include "engine/graphics/camera.h"
#include "engine/graphics/drawing.h"

Shot TakeShot() {
  int width = int(screenSize->x), height = int(screenSize->y);
  std::vector<uint8_t> all(size_t(width) * size_t(height) * 4);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, all.data());
  Shot shot{width, height, {}};
  shot.pixels.reserve(all.size() / 4 * 3);
  for (int y = height - 1; y >= 0; y--)
    for (int x = 0; x < width; x++) {
      const uint8_t* pixel = &all[size_t(y * width + x) * 4];
      shot.pixels.insert(shot.pixels.end(), pixel, pixel + 3);
    }
  return shot;
}

void SavePng(const Shot& shot, const std::string& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(shot.width), image.height = png_uint_32(shot.height);
  image.format = PNG_FORMAT_RGB;
  if (!png_image_write_to_file(&image, file.c_str(), 0, shot.pixels.data(), 0, nullptr))
    throw std::runtime_error("The picture " + file + " can't be written: " + image.message);
}
