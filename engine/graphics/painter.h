// What draws: takes quads and meshes in drawing order and sends them to the screen in as few calls as it can.
// Things that don't overlap may be drawn in another order, so that a row of buttons with texts takes two calls.
#pragma once
#include <span>

#include "engine/core/geometry.h"

class Material;
class Picture;
class Texture;

// 24 bytes, measured: fewer save nothing. What costs is each value handed on to the pixels, so plain pictures are drawn
// without the last three.
struct Vertex {
  Vec2 place;            // in the world
  Vec2 uv;               // share of the texture, from its first row on
  uint32_t color = ~0u;  // premultiplied RGBA, a byte each; alpha 0 adds light instead of covering
  uint8_t edge = 0;      // letters: drawn where the distance field is above this ...
  uint8_t softness = 0;  // ... fading in from this much below it to this much above
  uint8_t flash = 0;     // pictures: 255 is all colour and no picture
  uint8_t unused = 0;
};

uint32_t Premultiplied(Color color);  // as vertices want it

class Painter {
public:
  virtual ~Painter() = default;

  // `box` is in the thing's own units; `place` puts it into the world. Tint as in files: not premultiplied.
  virtual void Quad(const Placement& place, const Box& box, const Picture& picture, Color tint, float flash = 0) = 0;
  // Nine parts: the picture's borders keep their size, the rest stretches.
  virtual void NineSlice(const Placement& place, const Box& box, const Picture& picture, Color tint) = 0;
  // Three indices a triangle. At most 65,536 vertices; what is out of sight is left out as a whole.
  virtual void Mesh(const Texture& texture, std::span<const Vertex> vertices, std::span<const uint16_t> indices) = 0;
  // The part of a picture inside a convex outline, given in shares of the picture (0 0 is its lower left corner): for
  // bars and clocks that fill.
  void Part(const Placement& place, const Box& box, const Picture& picture, Color tint, std::span<const Vec2> outline,
            float flash = 0);

  // Colours the pictures that follow; null is the ordinary one.
  virtual void Use(const Material* material) = 0;

  // What follows shows only inside the box (turned boxes and masks inside masks work too).
  virtual void PushClip(const Placement& place, const Box& box) = 0;
  // What is drawn between BeginMask and EndMask is not seen itself; what follows shows only where it was opaque.
  virtual void BeginMask() = 0;
  virtual void EndMask() = 0;
  virtual void PopClip() = 0;  // ends the innermost clip or mask

  virtual Box Visible() const = 0;          // what the camera sees, in the world
  virtual float PixelsPerUnit() const = 0;  // at scale 1, for letters that must be sharp
};
