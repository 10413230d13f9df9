// What draws: takes quads and meshes in drawing order and sends them to the screen in as few calls as it can.
// One shader serves pictures and letters, so that they share a call; a material is for what that can't do.
#pragma once
#include <span>

#include "engine/core/geometry.h"

class Material;
class Picture;
class Texture;

struct Vertex {
  Vec2 place;              // in the world
  Vec2 uv;
  uint32_t color = ~0u;    // premultiplied RGBA, a byte each
  uint8_t edge = 0;        // 0: a picture; else a letter: draws where its distance field is above this
  uint8_t softness = 0;    // of that edge
  uint8_t flash = 0;       // 255: all colour and no picture
  uint8_t unused = 0;
};

class Painter {
public:
  virtual ~Painter() = default;

  // `box` is in the thing's own units; `place` puts it into the world. Tint as in files: not premultiplied.
  virtual void Quad(const Placement& place, const Box& box, const Picture& picture, Color tint, float flash = 0) = 0;
  // Nine parts: the picture's borders keep their size, the rest stretches.
  virtual void NineSlice(const Placement& place, const Box& box, const Picture& picture, Color tint) = 0;
  virtual void Mesh(const Texture& texture, std::span<const Vertex> vertices, std::span<const uint16_t> indices) = 0;

  // Holds for what follows; null is the ordinary one.
  virtual void Use(const Material* material) = 0;

  // What follows shows only inside the box (turned boxes and masks inside masks work too).
  virtual void PushClip(const Placement& place, const Box& box) = 0;
  // What is drawn between BeginMask and EndMask is not seen itself; what follows shows only where it was opaque.
  virtual void BeginMask() = 0;
  virtual void EndMask() = 0;
  virtual void PopClip() = 0;  // ends the innermost clip or mask

  virtual Box Visible() const = 0;         // what the camera sees, in the world
  virtual float PixelsPerUnit() const = 0;  // at scale 1, for letters that must be sharp
};
