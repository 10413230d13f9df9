// An optimisation for software rendering. Compares each frame with the last one, from back to front, to find how much
// of it stays the same. That part, the static layer, is drawn into a texture once and copied from there. What lies
// behind a panel is replaced by a still copy for as long as FreezeBackground is called in every frame.
#include <GLES2/gl2.h>

#include <cstring>

#include "engine/core/clock.h"
#include "engine/graphics/batcher.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/texture.h"

size_t Batcher::UnchangedParts() const {
  const StaticLayer& last = staticLayer;
  if (last.textures != Texture::changes || last.pixels != pixels || last.clear != clearColor || last.view != view)
    return 0;
  size_t same = 0;
  uint32_t begin = 0;
  for (; same < std::min(parts.size(), last.seenParts.size()); same++) {
    const Part& part = parts[same];
    if (part.kind.live || part != last.seenParts[same]) break;
    if (part.kind.scissor && scissors[part.kind.scissor - 1u] != last.seenScissors[part.kind.scissor - 1u]) break;
    if (std::memcmp(&vertices[begin], &last.seenVertices[begin], (part.end - begin) * sizeof(Vertex)) != 0) break;
    begin = part.end;
  }
  return same;
}

void Batcher::RememberFrame() {
  staticLayer.textures = Texture::changes, staticLayer.pixels = pixels, staticLayer.clear = clearColor,
  staticLayer.view = view;
  staticLayer.seenParts = parts;
  staticLayer.seenScissors = scissors;
  staticLayer.seenVertices.assign(&vertices[0], &vertices[used]);
}

// Drawing the static layer costs as much as one picture that fills the screen, so its parts must cover clearly more.
bool Batcher::IsWorthIt(size_t count) const {
  float area = 0;
  for (size_t i = 0, begin = 0; i < count; begin = parts[i++].end) {
    Vec2 low = vertices[begin].place, high = low;
    for (size_t v = begin; v < parts[i].end; v++) {
      const Vec2 place = vertices[v].place;
      low = {std::min(low.x, place.x), std::min(low.y, place.y)};
      high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    const Vec2 size = Box{low, high}.Common(seen).Size();
    area += size.x * size.y;
  }
  return area > 1.5f * seen.Size().x * seen.Size().y;
}

void Batcher::FillScreen(const Texture& picture) {
  const Vertex corners[] = {{{-1, -1}, {0, 0}}, {{1, -1}, {1, 0}}, {{1, 1}, {1, 1}}, {{-1, 1}, {0, 1}}};
  const uint16_t order[] = {0, 1, 2, 0, 2, 3};
  shaders.Upload(corners, sizeof corners, order, sizeof order);
  glBindTexture(GL_TEXTURE_2D, picture.Handle());
  shaders.Use(Program::Plain, {});
  glDisable(GL_BLEND);
  glDrawElements(GL_TRIANGLES, std::size(order), GL_UNSIGNED_SHORT, nullptr);
  glEnable(GL_BLEND);
  calls++;
}

bool Batcher::GrowStaticLayer(size_t same) {
  constexpr size_t framesToCompare = 20;
  staticLayer.stableParts = std::min(staticLayer.stableParts, same);
  if (++staticLayer.framesCompared < framesToCompare) return false;
  staticLayer.framesCompared = 0;
  const size_t stableParts = std::exchange(staticLayer.stableParts, SIZE_MAX);
  if (stableParts <= staticLayer.parts || !IsWorthIt(stableParts)) return false;
  staticLayer.parts = stableParts, staticLayer.drawn = false;
  return true;
}

void Batcher::RenderStaticLayer() {
  if (!staticLayer.texture) staticLayer.texture = std::make_unique<RenderTexture>(int(pixels.x), int(pixels.y));
  staticLayer.texture->Resize(int(pixels.x), int(pixels.y));
  DrawOn(staticLayer.texture.get(), &clearColor);
  DrawBatches(0, sealed);
  DrawOn(nullptr, nullptr);
  staticLayer.drawn = true;
}

size_t Batcher::DrawStaticLayer() {
  const size_t same = UnchangedParts();
  RememberFrame();
  if (same < staticLayer.parts) staticLayer.parts = 0, staticLayer.drawn = false;
  // A layer that has just grown is used from the next frame on: this frame's batches may mix its parts with others.
  if (GrowStaticLayer(same)) return 0;
  if (!staticLayer.parts) return 0;
  if (parts.size() == staticLayer.parts) sealed = open;
  if (!staticLayer.drawn) RenderStaticLayer();
  FillScreen(*staticLayer.texture->page);
  return sealed;
}

static std::unique_ptr<Texture> CopyOfScreen(int width, int height) {
  std::vector<uint8_t> all(size_t(width) * size_t(height) * 4);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, all.data());
  auto fill = [all = std::move(all)](Texture& to) { to.Put(0, 0, to.Width(), to.Height(), all.data()); };
  return std::make_unique<Texture>(Texture::Kind::Picture, width, height, std::move(fill));
}

void Batcher::FreezeBackground() {
  constexpr int untilSettled = 45;  // frames: time for animations behind the panel to end
  if (!wholeScreen || clips.size() > 1) return;
  const bool continues = std::exchange(frozen.lastCall, now.frame) + 1 == now.frame;
  const bool sameSize = std::exchange(frozen.pixels, pixels) == pixels;  // after a resize, the layout must settle again
  frozen.frames = continues && sameSize ? frozen.frames + 1 : 0;
  if (frozen.frames < untilSettled) return;
  if (frozen.frames > untilSettled) {
    used = open = sealed = 0, usesStaticLayer = false;
    if (target) DrawOn(nullptr, nullptr);
    return FillScreen(*frozen.picture);
  }
  DrawMaskTexture();
  frozen.picture = CopyOfScreen(int(pixels.x), int(pixels.y));
}
