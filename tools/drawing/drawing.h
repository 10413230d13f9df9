// Vector drawings as values: functions create shapes, + layers them, methods transform them.
// A drawing is stored as SVG text. Units are those of the interface canvas, and y points down.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "tools/drawing/shapes.h"
#include "tools/drawing/tone.h"

// The fill or stroke of a shape: a colour, a gradient, or "none".
struct Paint {
  std::string text;
  Paint(Tone tone) : text(tone.Hex()) {}
  Paint(const char* svg) : text(svg) {}
  explicit Paint(std::string svg) : text(std::move(svg)) {}
  bool None() const { return text == "none"; }
};

struct Stop {
  double at;  // 0 to 1
  Tone tone;
  double opacity = 1;
};
using Stops = std::vector<Stop>;

// Gradients in the drawing's coordinates: shapes with the same gradient look like parts of one lit object.
Paint Linear(double x1, double y1, double x2, double y2, const Stops& stops);
Paint Radial(double x, double y, double radius, const Stops& stops);
// Gradients relative to the bounding box of the filled shape, which is 1 wide and 1 high.
Paint BoxLinear(double x1, double y1, double x2, double y2, const Stops& stops);
Paint BoxRadial(double x, double y, double radius, const Stops& stops);
Paint VerticalGradient(const std::vector<Tone>& tones);  // evenly spaced, from the top of the shape to its bottom
Paint Pearl();                                           // mother-of-pearl, for frames and knobs

class Drawing {
public:
  Drawing() = default;
  explicit Drawing(std::string svg, bool onePaint = false) : svg(std::move(svg)), onePaint(onePaint) {}

  const std::string& Svg() const { return svg; }
  bool Empty() const { return svg.empty(); }
  Drawing& operator+=(const Drawing& above) { return svg += above.svg, onePaint = false, *this; }
  friend Drawing operator+(Drawing below, const Drawing& above) { return below += above; }

  // Moves the drawing, after rotating it (degrees, clockwise) and scaling it. A negative scaleX mirrors it.
  Drawing At(double x, double y, double turn = 0, double scale = 1) const { return At(x, y, turn, scale, scale); }
  Drawing At(double x, double y, double turn, double scaleX, double scaleY) const;
  Drawing Turned(double degrees, double x = 0, double y = 0) const;
  Drawing Scaled(double x, double y) const { return At(0, 0, 0, x, y); }
  Drawing Faded(double opacity) const;
  Drawing Dashed(double dash, double gap, double shift = 0) const;
  Drawing ClippedTo(const std::string& path) const;
  Drawing Silhouette(Tone tone) const;
  Drawing WithAttributes(std::string_view attributes) const;  // adds any other SVG attributes

private:
  std::string svg;
  bool onePaint = false;  // has only a fill or only a stroke, so that Faded can set its opacity directly
};

Drawing Path(const std::string& path, const Paint& fill, const Paint& line = "none", double width = 0);
Drawing Line(const std::string& path, const Paint& colour, double width);  // its ends and corners are round
Drawing FlatEndedLine(const std::string& path, const Paint& colour, double width);
Drawing Circle(double x, double y, double r, const Paint& fill, const Paint& line = "none", double width = 0);
Drawing Ellipse(double x, double y, double rx, double ry, const Paint& fill, const Paint& line = "none",
                double width = 0);
Drawing Rect(double x, double y, double w, double h, double r, const Paint& fill, const Paint& line = "none",
             double width = 0);
// Joins several drawings into one: Each(6, [](int i) { return Circle(...); })
template <class Function>
Drawing Each(int count, Function draw) {
  Drawing all;
  for (int i = 0; i < count; i++) all += draw(i);
  return all;
}

enum class Font { Heading, Running, Han };  // Running: thinner, without outline; Han: Chinese and Japanese
struct TextStyle {
  double size = 28;
  Paint fill = white;
  Paint edge = ink;
  double edgeWidth = -1;          // negative: a fifth of the size
  double drop = 0;                // distance of the shadow below the text
  const char* anchor = "middle";  // "start", "middle" or "end"
  Font font = Font::Heading;
};
// Draws text that is the same in all languages. Texts that need translation are drawn by the game instead.
Drawing Text(double x, double y, std::string_view text, const TextStyle& style = {});

inline constexpr double worldUnit = 72;  // drawing units per unit of the battle's world

// The visible area of a drawing.
struct Frame {
  double x, y, width, height;
  static Frame Around(double halfWidth, double halfHeight) {
    return {-halfWidth, -halfHeight, 2 * halfWidth, 2 * halfHeight};
  }
};

// Embeds an SVG or PNG file, stretched to the frame.
Drawing PictureFile(const std::string& file, Frame frame);

std::string SvgDocument(const Drawing& drawing, Frame frame);

struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;  // premultiplied RGBA, in rows from the top
};
struct PixelRect {
  int left, top, width, height;
};
Image Render(const Drawing& drawing, Frame frame, double pixelsPerUnit = 1);  // can be called on any thread

// A parsed SVG document. It can be rendered several times, but only by one thread at a time.
class SvgRenderer {
public:
  explicit SvgRenderer(const std::string& svgDocument);
  Image Render(int width, int height) const { return Render(width, height, {0, 0, width, height}); }
  // Renders only `part` of the picture, which would be `fullWidth` x `fullHeight` pixels as a whole.
  Image Render(int fullWidth, int fullHeight, PixelRect part) const;

private:
  std::shared_ptr<struct _RsvgHandle> handle;
};

void SavePng(const Image& image, const std::string& file);
