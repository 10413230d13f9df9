// Pixels that the graphics card holds. They are brought when first drawn, and again whenever the card has lost them.
#pragma once
#include <cstdint>
#include <functional>

class Texture {
public:
  enum class Kind : uint8_t {
    Picture,  // premultiplied RGBA, a byte each
    Letters,  // a byte a pixel: a distance field
    Drawn,    // by a camera; Put does nothing
  };
  using Fill = std::function<void(Texture&)>;  // sets its size if need be, and puts all its pixels

  Texture(Kind kind, int width, int height, Fill fill);
  ~Texture();
  Texture(const Texture&) = delete;

  // Pixels come row after row; the first row is at v = 0. Does nothing while the card holds none: `fill` brings all.
  void Put(int x, int y, int width, int height, const uint8_t* pixels);
  void Resize(int width, int height);  // all pixels are brought anew when next drawn
  void Release();                      // gives back the card's memory until it is next drawn

  const Kind kind;
  int Width() const { return width; }
  int Height() const { return height; }
  uint32_t Handle() const;             // for the painter; brings the pixels if need be
  bool JustDrawn() const;              // in this frame or the last
  static inline uint32_t changes = 0;  // counts each time that pixels come to any of them, but for Drawn
  bool DrawnSince(uint64_t frame) const { return handle && lastDrawn >= frame; }

private:
  void Create();

  int width, height;
  Fill fill;
  mutable uint32_t handle = 0, context = 0;  // of which graphics context
  mutable uint64_t lastDrawn = 0;            // frame
};
