#include "engine/graphics/texture.h"

#include <GLES2/gl2.h>

#include "engine/core/clock.h"
#include "engine/graphics/graphics_context.h"

static GLenum FormatOf(Texture::Kind kind) { return kind == Texture::Kind::Letters ? GL_ALPHA : GL_RGBA; }

Texture::Texture(Kind kind, int width, int height, Fill fill)
    : kind(kind), width(width), height(height), fill(std::move(fill)) {}

Texture::~Texture() { Release(); }

void Texture::Release() {
  if (handle && context == GraphicsContext::Current()) glDeleteTextures(1, &handle);
  handle = 0;
}

void Texture::Resize(int newWidth, int newHeight) {
  if (width == newWidth && height == newHeight) return;
  Release();
  width = newWidth, height = newHeight;
}

void Texture::Put(int x, int y, int w, int h, const uint8_t* pixels) {
  if (!handle || context != GraphicsContext::Current()) return;
  glBindTexture(GL_TEXTURE_2D, handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, w, h, FormatOf(kind), GL_UNSIGNED_BYTE, pixels);
}

void Texture::Create() {
  Release();
  context = GraphicsContext::Current();
  glGenTextures(1, &handle);
  glBindTexture(GL_TEXTURE_2D, handle);
  for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
  for (GLenum way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);
  GLenum format = FormatOf(kind);
  glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, format, GL_UNSIGNED_BYTE, nullptr);
}

uint32_t Texture::Handle() const {
  lastDrawn = now.frame;
  if (!handle || context != GraphicsContext::Current()) {
    auto& self = const_cast<Texture&>(*this);  // to its users it looks as if the pixels had always been there
    self.Create();
    if (fill) fill(self);
  }
  return handle;
}

bool Texture::JustDrawn() const { return handle && lastDrawn + 1 >= now.frame; }
