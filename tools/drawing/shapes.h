// Creates SVG paths: from commands, as smooth curves through points, or as tentacles along a line.
// Paths can be joined with +. As in drawings, y points down.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

using Points = std::vector<Vec2>;

// Appends to an SVG text. Numbers get two decimals at most, and a space between them where needed.
void Append(std::string& text, std::string_view more);
void Append(std::string& text, double number);
inline void Append(std::string& text, const char* more) { Append(text, std::string_view(more)); }
inline void Append(std::string& text, Vec2 point) { Append(text, double(point.x)), Append(text, double(point.y)); }

// Joins texts, numbers and points to an SVG text: SvgText("M", x, y, "L", point, "Z").
template <class... Parts>
std::string SvgText(const Parts&... parts) {
  std::string path;
  (Append(path, parts), ...);
  return path;
}

std::string Curve(const Points& through, bool closed = false, double tension = 1 / 6.);
std::string Polygon(const Points& corners);
std::string CirclePath(double x, double y, double radius);
std::string RoundRectPath(double x, double y, double width, double height, double radius);
// Angles in degrees, clockwise from the top.
std::string Arc(double x, double y, double radius, double from, double to);
std::string Star(double x, double y, double radius, int tips = 5, double inner = 0.48);

struct CurvePoint {  // a point on a curve, and the curve's direction there
  Vec2 at, along;
};
std::vector<CurvePoint> SampleCurve(const Points& line, int steps);

struct TentacleOptions {
  int steps = 7;    // number of segments along the line
  bool tip = true;  // false: the end is cut off straight
};
// A tentacle along a line. Its width changes evenly from start to end.
std::string Tentacle(const Points& line, double startWidth, double endWidth, TentacleOptions options = {});
// A tentacle with any outline: `widthAt` returns its width at a position on the line, from 0 (start) to 1 (end).
std::string Tentacle(const Points& line, const std::function<double(double)>& widthAt, TentacleOptions options = {});

inline double Radians(double degrees) { return degrees * M_PI / 180; }
inline Vec2 PointOnCircle(double x, double y, double radius, double degrees) {  // degrees run clockwise from the top
  return {float(x + radius * std::sin(Radians(degrees))), float(y - radius * std::cos(Radians(degrees)))};
}
