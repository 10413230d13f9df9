#include "tools/drawing/shapes.h"

#include <charconv>

void Append(std::string& text, std::string_view more) {
  auto numeral = [](char c) { return (c >= '0' && c <= '9') || c == '.'; };
  if (!text.empty() && !more.empty() && numeral(text.back()) && numeral(more[0])) text += ' ';
  text += more;
}

void Append(std::string& text, double number) {
  char digits[48];
  char* end = std::to_chars(digits, digits + sizeof digits, number, std::chars_format::fixed, 2).ptr;
  while (end[-1] == '0') end--;
  if (end[-1] == '.') end--;
  std::string_view shown(digits, size_t(end - digits));
  Append(text, shown == "-0" ? "0" : shown);
}

std::string Curve(const Points& p, bool closed, double tension) {
  int count = int(p.size());
  auto point = [&](int i) { return p[size_t((i + count) % count)]; };
  std::string path = SvgText("M", p[0]);
  for (int i = 0; i < (closed ? count : count - 1); i++) {
    Vec2 from = point(i), to = point(i + 1);
    Vec2 before = closed || i > 0 ? point(i - 1) : from, after = closed || i + 2 < count ? point(i + 2) : to;
    path += SvgText("C", from + (to - before) * float(tension), to - (after - from) * float(tension), to);
  }
  return closed ? path + "Z" : path;
}

std::string Polygon(const Points& corners) {
  std::string path;
  for (Vec2 corner : corners) path += SvgText(path.empty() ? "M" : "L", corner);
  return path + "Z";
}

std::string CirclePath(double x, double y, double r) {
  return SvgText("M", x - r, y, "a", r, r, "0 1 0", 2 * r, 0, "a", r, r, "0 1 0", -2 * r, 0, "Z");
}

std::string RoundRectPath(double x, double y, double w, double h, double r) {
  return SvgText("M", x + r, y, "h", w - 2 * r, "a", r, r, "0 0 1", r, r, "v", h - 2 * r, "a", r, r, "0 0 1", -r, r,
                 "h", 2 * r - w, "a", r, r, "0 0 1", -r, -r, "v", 2 * r - h, "a", r, r, "0 0 1", r, -r, "Z");
}

std::string Arc(double x, double y, double r, double from, double to) {
  return SvgText("M", PointOnCircle(x, y, r, from), "A", r, r, to - from > 180 ? " 0 1 1 " : "0 0 1",
                 PointOnCircle(x, y, r, to));
}

std::string Star(double x, double y, double radius, int tips, double inner) {
  Points corners;
  for (int i = 0; i < tips * 2; i++)
    corners.push_back(PointOnCircle(x, y, i % 2 ? radius * inner : radius, 180. * i / tips));
  return Polygon(corners);
}

std::vector<CurvePoint> SampleCurve(const Points& p, int steps) {
  std::vector<CurvePoint> points;
  int last = int(p.size()) - 1;
  for (int k = 0; k <= steps; k++) {
    double s = double(k) / steps * last;
    int i = std::min(int(s), last - 1);
    float u = float(s - i);
    Vec2 b = p[size_t(i)], c = p[size_t(i) + 1];
    Vec2 a = i > 0 ? p[size_t(i) - 1] : b * 2 - c, d = i + 2 <= last ? p[size_t(i) + 2] : c * 2 - b;
    Vec2 slope = c - a, bend = a * 2 - b * 5 + c * 4 - d, twist = b * 3 - a - c * 3 + d;
    Vec2 along = slope + bend * (2 * u) + twist * (3 * u * u);
    float length = along.Length();
    points.push_back(
        {(b * 2 + slope * u + bend * (u * u) + twist * (u * u * u)) / 2, length > 0 ? along / length : along});
  }
  return points;
}

std::string Tentacle(const Points& line, const std::function<double(double)>& widthAt, TentacleOptions options) {
  std::vector<CurvePoint> points = SampleCurve(line, options.steps);
  Points left, right;
  for (int k = 0; k <= options.steps; k++) {
    auto [at, along] = points[size_t(k)];
    Vec2 side = Vec2{-along.y, along.x} * float(widthAt(double(k) / options.steps) / 2);
    left.push_back(at + side), right.push_back(at - side);
  }
  std::string path = Curve(left);
  if (options.tip) {
    Vec2 bulge = points.back().along * float(widthAt(1) / 2 * 1.33);
    path += SvgText("C", left.back() + bulge, right.back() + bulge, right.back());
  }
  std::ranges::reverse(right);
  return path + "L" + Curve(right).substr(1) + "Z";
}

std::string Tentacle(const Points& line, double startWidth, double endWidth, TentacleOptions options) {
  return Tentacle(line, [=](double u) { return startWidth + (endWidth - startWidth) * u; }, options);
}
