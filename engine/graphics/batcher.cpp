#include "engine/graphics/batcher.h"

#include <GLES2/gl2.h>

#include "engine/graphics/picture.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/texture.h"

static Box Common(const Box& a, const Box& b) {
  return {{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)},
          {std::min(a.max.x, b.max.x), std::min(a.max.y, b.max.y)}};
}

static Box BoundsOf(const Placement& place, const Box& box) {
  Vec2 middle = place * box.Middle(), half = box.Size() / 2;
  Vec2 reach{std::abs(place.right.x * half.x) + std::abs(place.up.x * half.y),
             std::abs(place.right.y * half.x) + std::abs(place.up.y * half.y)};
  return {middle - reach, middle + reach};
}

Batcher::Batcher() : vertices(new Vertex[mostVertices]) {}
Batcher::~Batcher() = default;

void Batcher::Begin(const Placement& newView, Vec2 newPixels, const RenderTexture* newTarget, const Color* clear) {
  view = newView, pixels = newPixels, toScreen = view.Inverse();
  pixelsPerUnit = pixels.y / (2 * view.up.Length());
  seen = BoundsOf(view, {{-1, -1}, {1, 1}});
  clips.assign(1, {seen});
  scissors.clear();
  material = nullptr;
  shaders.Prepare();
  DrawOn(newTarget, clear);
}

void Batcher::DrawOn(const RenderTexture* next, const Color* clear) {
  target = next;
  lastMask = 0, stencilClean = false;
  if (target) target->Bind();
  else glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, int(pixels.x), int(pixels.y));
  glDisable(GL_DEPTH_TEST), glDisable(GL_CULL_FACE), glDisable(GL_DITHER);
  glDisable(GL_SCISSOR_TEST), glDisable(GL_STENCIL_TEST);
  glColorMask(true, true, true, true);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  if (!clear) return;
  glClearColor(clear->r * clear->a, clear->g * clear->a, clear->b * clear->a, clear->a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Batcher::End() {
  Flush();
  if (sheet && target == sheet.get()) {
    DrawOn(nullptr, nullptr);
    material = nullptr;
    Quad(view, {{-1, -1}, {1, 1}}, *sheet, {}, 0);
    Flush();
  }
  glDisable(GL_SCISSOR_TEST), glDisable(GL_STENCIL_TEST);  // for whoever else draws
  glColorMask(true, true, true, true);
}

// ---- Into batches

Vertex* Batcher::Room(size_t count) {
  if (used + count > mostVertices) Flush();
  Vertex* room = &vertices[used];
  used += count;
  return room;
}

Batcher::Kind Batcher::KindFor(const Texture& texture, Program program, const Box& bounds) {
  Clip& clip = clips.back();
  Kind kind{texture.Handle(), clip.writes ? Program::Mask : program, 0, clip.inside, clip.writes};
  bool whole = !clip.cuts || (bounds.min.x >= clip.limit.min.x && bounds.min.y >= clip.limit.min.y &&
                              bounds.max.x <= clip.limit.max.x && bounds.max.y <= clip.limit.max.y);
  if (whole) return kind;
  if (!clip.scissor) {
    if (scissors.size() == 255) {
      Flush();
      scissors.clear();
      for (Clip& each : clips) each.scissor = 0;
    }
    scissors.push_back(clip.limit);
    clip.scissor = uint8_t(scissors.size());
  }
  kind.scissor = clip.scissor;
  return kind;
}

Batcher::Cells Batcher::CellsOf(const Box& bounds) const {
  Vec2 cell = seen.Size() / grid;
  auto number = [](float x) { return std::clamp(int(std::floor(x)), 0, grid - 1); };
  Vec2 from = (bounds.min - seen.min) / cell, to = (bounds.max - seen.min) / cell;
  Cells cells;
  for (int y = number(from.y); y <= number(to.y); y++)
    for (int x = number(from.x); x <= number(to.x); x++) cells.set(size_t(y * grid + x));
  return cells;
}

bool Batcher::Overlaps(Batch& batch, const Cells& cells) {
  constexpr size_t worthALook = 6000;  // indices: a larger batch is taken to be everywhere
  if (batch.indices.size() > worthALook) return true;
  for (; batch.noted < batch.indices.size(); batch.noted += 3) {
    Vec2 a = vertices[batch.indices[batch.noted]].place;
    Box box{a, a};
    for (size_t i = 1; i < 3; i++) {
      Vec2 p = vertices[batch.indices[batch.noted + i]].place;
      box = {{std::min(box.min.x, p.x), std::min(box.min.y, p.y)},
             {std::max(box.max.x, p.x), std::max(box.max.y, p.y)}};
    }
    batch.cells |= CellsOf(box);
  }
  return (batch.cells & cells).any();
}

Batcher::Batch& Batcher::BatchFor(const Kind& kind, const Box& bounds) {
  if (open && batches[open - 1].kind == kind) return batches[open - 1];
  constexpr size_t farthestBack = 8;
  Cells cells = CellsOf(bounds);
  for (size_t back = 1; back <= std::min(open, farthestBack); back++) {
    Batch& batch = batches[open - back];
    if (batch.kind == kind) return batch;
    if (Overlaps(batch, cells)) break;
  }
  return NewBatch(kind);
}

Batcher::Batch& Batcher::NewBatch(const Kind& kind) {
  if (open == batches.size()) batches.emplace_back();
  Batch& batch = batches[open++];
  batch.kind = kind;
  batch.indices.clear();
  batch.cells.reset();
  batch.noted = 0;
  return batch;
}

void Batcher::Mesh(const Texture& texture, std::span<const Vertex> mesh, std::span<const uint16_t> corners) {
  if (mesh.empty() || corners.empty()) return;
  Box bounds{mesh[0].place, mesh[0].place};
  bool flashes = false;
  for (const Vertex& v : mesh) {
    bounds.min = {std::min(bounds.min.x, v.place.x), std::min(bounds.min.y, v.place.y)};
    bounds.max = {std::max(bounds.max.x, v.place.x), std::max(bounds.max.y, v.place.y)};
    flashes |= v.flash != 0;
  }
  if (!Sees(bounds)) return;
  Program program = texture.kind == Texture::Kind::Letters ? Program::Letters
                    : flashes                              ? Program::Flash
                                                           : Program::Tinted;
  Kind kind = KindFor(texture, program, bounds);
  Vertex* room = Room(mesh.size());
  std::copy(mesh.begin(), mesh.end(), room);
  size_t first = size_t(room - vertices.get());
  Batch& batch = BatchFor(kind, bounds);
  for (uint16_t corner : corners) batch.indices.push_back(uint16_t(first + corner));
}

// ---- Clips and masks

void Batcher::PushClip(const Placement& place, const Box& box) {
  Placement onScreen = toScreen * place;
  bool upright = std::abs(onScreen.right.y) + std::abs(onScreen.up.x) < 1e-5f * (onScreen.right.Length() + 1e-9f);
  if (!upright) {
    BeginMask();
    Quad(place, box, Picture::White(), {}, 0);
    EndMask();
    return;
  }
  Clip clip = clips.back();
  clip.limit = Common(clip.limit, BoundsOf(place, box));
  clip.scissor = 0, clip.cuts = true;
  clips.push_back(clip);
}

// The stencil holds a value for each mask, so that none has to be wiped away: steps of `deepest` for masks of their
// own, and one more for each mask inside another.
void Batcher::BeginMask() {
  constexpr int deepest = 8;
  if (!target) {
    Flush();
    if (!sheet) sheet = std::make_unique<RenderTexture>(int(pixels.x), int(pixels.y));
    sheet->Resize(int(pixels.x), int(pixels.y));
    constexpr Color nothing{0, 0, 0, 0};
    DrawOn(sheet.get(), &nothing);
  }
  Clip clip = clips.back();
  if (clip.inside) {
    clip.writes = uint8_t(clip.inside + 1);
  } else {
    if (lastMask + 2 * deepest > 256) {
      Flush();
      lastMask = 0, stencilClean = false;
    }
    clip.writes = lastMask = uint8_t(lastMask + deepest);
  }
  clips.push_back(clip);
}

void Batcher::EndMask() {
  Clip& clip = clips.back();
  clip.inside = clip.writes, clip.writes = 0;
}

void Batcher::PopClip() {
  Clip inner = clips.back();
  clips.pop_back();
  const Clip& outer = clips.back();
  if (inner.inside == outer.inside || !outer.inside) return;
  // The outer mask's value must stand again where the inner one was.
  clips.push_back(inner);
  clips.back().writes = outer.inside;
  Quad({}, seen, Picture::White(), {}, 0);
  clips.pop_back();
}

// ---- To the graphics card

void Batcher::Apply(const Kind& kind) {
  glBindTexture(GL_TEXTURE_2D, kind.texture);
  shaders.Use(kind.program, toScreen);
  if (kind.scissor) {
    const Box& limit = scissors[kind.scissor - 1u];
    Box box = BoundsOf(toScreen, limit);
    auto pixel = [](float at, float size) { return int(std::lround((at + 1) / 2 * size)); };
    int left = pixel(box.min.x, pixels.x), bottom = pixel(box.min.y, pixels.y);
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, bottom, std::max(0, pixel(box.max.x, pixels.x) - left),
              std::max(0, pixel(box.max.y, pixels.y) - bottom));
  } else {
    glDisable(GL_SCISSOR_TEST);
  }
  bool writes = kind.writes != 0;
  glColorMask(!writes, !writes, !writes, !writes);
  if (!writes && !kind.inside) {
    glDisable(GL_STENCIL_TEST);
    return;
  }
  if (!stencilClean) {
    glDisable(GL_SCISSOR_TEST);
    glClearStencil(0), glClear(GL_STENCIL_BUFFER_BIT);
    if (kind.scissor) glEnable(GL_SCISSOR_TEST);
    stencilClean = true;
  }
  glEnable(GL_STENCIL_TEST);
  if (kind.inside) {
    glStencilFunc(GL_EQUAL, kind.inside, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, !writes ? GL_KEEP : kind.writes > kind.inside ? GL_INCR : GL_DECR);
  } else {
    glStencilFunc(GL_ALWAYS, kind.writes, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  }
}

void Batcher::Flush() {
  if (!used) return;
  static std::vector<uint16_t> indices;
  indices.clear();
  for (size_t i = 0; i < open; i++) indices.insert(indices.end(), batches[i].indices.begin(), batches[i].indices.end());
  shaders.Upload(vertices.get(), used * sizeof(Vertex), indices.data(), indices.size() * sizeof(uint16_t));
  size_t start = 0;
  for (size_t i = 0; i < open; i++) {
    if (batches[i].indices.empty()) continue;
    Apply(batches[i].kind);
    // Mesa's rasteriser looks at 1,024 indices at a time, and finds rectangles only where six stand together.
    constexpr size_t most = 1020;
    for (size_t left = batches[i].indices.size(); left > 0;) {
      size_t count = std::min(left, most);
      glDrawElements(GL_TRIANGLES, int(count), GL_UNSIGNED_SHORT,
                     reinterpret_cast<const void*>(start * sizeof(uint16_t)));
      start += count, left -= count;
    }
    calls++;
  }
  vertexCount += int(used);
  used = open = 0;
}
