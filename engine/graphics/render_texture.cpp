#include "engine/graphics/render_texture.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include "engine/graphics/graphics_context.h"
#include "engine/graphics/texture.h"

RenderTexture::RenderTexture(int width, int height) {
  page = std::make_shared<Texture>(Texture::Kind::Drawn, width, height, nullptr);
  pixels = {float(width), float(height)};
  uvMin = {0, 0}, uvMax = {1, 1};  // unlike in loaded pictures, the first row is the lowest
}

RenderTexture::~RenderTexture() { ReleaseBuffers(); }

void RenderTexture::ReleaseBuffers() const {
  if (framebuffer && context == GraphicsContext::Current()) {
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(1, &stencil);
  }
  framebuffer = stencil = 0;
}

void RenderTexture::Resize(int width, int height) {
  if (pixels == Vec2{float(width), float(height)}) return;
  ReleaseBuffers();
  page->Resize(width, height);
  pixels = {float(width), float(height)};
}

void RenderTexture::Bind() const {
  uint32_t texture = page->Handle();
  if (!framebuffer || context != GraphicsContext::Current()) {
    context = GraphicsContext::Current();
    glGenFramebuffers(1, &framebuffer);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, int(pixels.x), int(pixels.y));
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    for (GLenum use : {GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT})
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, use, GL_RENDERBUFFER, stencil);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}
