#include "tools/drawing/drawing.h"

#include <mutex>
#include <set>

std::string Tone::Hex() const {
  auto byte = [](double part) { return int(std::clamp(std::round(part), 0., 255.)); };
  char text[8];
  snprintf(text, sizeof text, "#%02x%02x%02x", byte(r), byte(g), byte(b));
  return text;
}

namespace {
// Definitions of gradients and clip paths, named by the hash of their text. Each SVG document contains only the
// definitions that it uses.
std::mutex definitionsLock;
std::map<std::string, std::string, std::less<>> definitions;

// Stores a definition and returns a reference to it. `element` is the text after "<tag id=...".
std::string Define(const std::string& tag, const std::string& element) {
  uint64_t hash = 14695981039346656037u;
  for (char c : tag + element) hash = (hash ^ uint8_t(c)) * 1099511628211u;
  char name[20];
  snprintf(name, sizeof name, "d%016llx", static_cast<unsigned long long>(hash));
  std::lock_guard guard(definitionsLock);
  definitions.try_emplace(name, "<" + tag + " id=\"" + name + "\"" + element + "</" + tag + ">\n");
  return "url(#" + std::string(name) + ")";
}

void Collect(std::string_view svg, std::set<std::string, std::less<>>& names, std::string& out) {
  constexpr std::string_view mark = "url(#";
  for (size_t at = svg.find(mark); at != svg.npos; at = svg.find(mark, at)) {
    at += mark.size();
    std::string_view name = svg.substr(at, svg.find(')', at) - at);
    if (!names.emplace(name).second) continue;
    const std::string& definition = definitions.find(name)->second;
    Collect(definition, names, out);
    out += definition;
  }
}

std::string Attribute(const char* name, double value) {
  std::string text = std::string(" ") + name + "=\"";
  Append(text, value);
  return text + '"';
}

Paint Gradient(const char* tag, const std::string& shape, const Stops& stops) {
  std::string element = shape + ">";
  for (const Stop& stop : stops) {
    element += "<stop" + Attribute("offset", stop.at) + " stop-color=\"" + stop.tone.Hex() + '"';
    if (stop.opacity != 1) element += Attribute("stop-opacity", stop.opacity);
    element += "/>";
  }
  return Paint(Define(tag, element));
}
std::string LinearShape(double x1, double y1, double x2, double y2) {
  return Attribute("x1", x1) + Attribute("y1", y1) + Attribute("x2", x2) + Attribute("y2", y2);
}
std::string RadialShape(double x, double y, double r) {
  return Attribute("cx", x) + Attribute("cy", y) + Attribute("r", r);
}
const std::string ownUnits = " gradientUnits=\"userSpaceOnUse\"";

Drawing Element(const std::string& shape, const Paint& fill, const Paint& line, double width) {
  std::string svg = "<" + shape + " fill=\"" + fill.text + '"';
  if (!line.None() && width > 0)
    svg += " stroke=\"" + line.text + '"' + Attribute("stroke-width", width) +
           " stroke-linecap=\"round\" stroke-linejoin=\"round\"";
  return Drawing(svg + "/>", fill.None() || line.None());
}
}  // namespace

Paint Linear(double x1, double y1, double x2, double y2, const Stops& stops) {
  return Gradient("linearGradient", LinearShape(x1, y1, x2, y2) + ownUnits, stops);
}
Paint Radial(double x, double y, double radius, const Stops& stops) {
  return Gradient("radialGradient", RadialShape(x, y, radius) + ownUnits, stops);
}
Paint BoxLinear(double x1, double y1, double x2, double y2, const Stops& stops) {
  return Gradient("linearGradient", LinearShape(x1, y1, x2, y2), stops);
}
Paint BoxRadial(double x, double y, double radius, const Stops& stops) {
  return Gradient("radialGradient", RadialShape(x, y, radius), stops);
}
Paint VerticalGradient(const std::vector<Tone>& tones) {
  Stops stops;
  for (Tone tone : tones) stops.push_back({double(stops.size()) / double(tones.size() - 1), tone});
  return BoxLinear(0, 0, 0, 1, stops);
}
Paint Pearl() {
  return BoxLinear(0, 0, 1, 1,
                   {{0, "#fffdf4"}, {0.25, "#ffd9ec"}, {0.5, "#d9f3ff"}, {0.75, "#fff3d6"}, {1, "#cfc6f5"}});
}

Drawing Drawing::WithAttributes(std::string_view attributes) const {
  if (svg.empty()) return *this;
  return Drawing("<g " + std::string(attributes) + ">" + svg + "</g>", onePaint);
}

Drawing Drawing::At(double x, double y, double turn, double scaleX, double scaleY) const {
  std::string move;
  if (x != 0 || y != 0) move += SvgText("translate(", x, y, ")");
  if (turn != 0) move += SvgText("rotate(", turn, ")");
  if (scaleX != 1 || scaleY != 1) {
    char scale[64];  // scales need more decimals than coordinates
    snprintf(scale, sizeof scale, "scale(%g %g)", scaleX, scaleY);
    move += scale;
  }
  return move.empty() ? *this : WithAttributes("transform=\"" + move + '"');
}

Drawing Drawing::Turned(double degrees, double x, double y) const {
  return WithAttributes("transform=\"" + SvgText("rotate(", degrees, x, y, ")") + '"');
}

Drawing Drawing::Faded(double opacity) const {
  return onePaint ? WithAttributes(Attribute("fill-opacity", opacity) + Attribute("stroke-opacity", opacity))
                  : WithAttributes(Attribute("opacity", opacity));
}

Drawing Drawing::Dashed(double dash, double gap, double shift) const {
  return WithAttributes("stroke-dasharray=\"" + SvgText(dash, gap) + '"' + Attribute("stroke-dashoffset", shift));
}

Drawing Drawing::ClippedTo(const std::string& path) const {
  return WithAttributes("clip-path=\"" + Define("clipPath", "><path d=\"" + path + "\"/>") + '"');
}

Drawing Drawing::Silhouette(Tone tone) const {
  std::string matrix = SvgText("0 0 0 0", tone.r / 255, "0 0 0 0", tone.g / 255, "0 0 0 0", tone.b / 255, "0 0 0 1 0");
  return WithAttributes(
      "filter=\"" +
      Define("filter", " color-interpolation-filters=\"sRGB\"><feColorMatrix values=\"" + matrix + "\"/>") + '"');
}

Drawing Path(const std::string& path, const Paint& fill, const Paint& line, double width) {
  return Element("path d=\"" + path + '"', fill, line, width);
}
Drawing Line(const std::string& path, const Paint& colour, double width) { return Path(path, "none", colour, width); }
Drawing FlatEndedLine(const std::string& path, const Paint& colour, double width) {
  return Drawing(
      "<path d=\"" + path + "\" fill=\"none\" stroke=\"" + colour.text + '"' + Attribute("stroke-width", width) + "/>",
      true);
}
Drawing Circle(double x, double y, double r, const Paint& fill, const Paint& line, double width) {
  return Element("circle" + RadialShape(x, y, r), fill, line, width);
}
Drawing Ellipse(double x, double y, double rx, double ry, const Paint& fill, const Paint& line, double width) {
  return Element("ellipse" + Attribute("cx", x) + Attribute("cy", y) + Attribute("rx", rx) + Attribute("ry", ry), fill,
                 line, width);
}
Drawing Rect(double x, double y, double w, double h, double r, const Paint& fill, const Paint& line, double width) {
  return Element("rect" + Attribute("x", x) + Attribute("y", y) + Attribute("width", w) + Attribute("height", h) +
                     Attribute("rx", r),
                 fill, line, width);
}

Drawing Text(double x, double y, std::string_view text, const TextStyle& style) {
  std::string letter;
  for (char c : text) letter += c == '&' ? "&amp;" : c == '<' ? "&lt;" : std::string(1, c);
  constexpr std::pair<const char*, int> fonts[] = {{"BM JUA_TTF,BM JUA,NanumSquareRound", 400},
                                                   {"NanumSquareRound,Noto Sans CJK KR", 800},
                                                   {"Noto Sans CJK JP", 900}};
  auto [font, weight] = fonts[int(style.font)];
  auto layer = [&](double shift, const Paint& paint, double edge) {
    std::string svg = "<text" + Attribute("x", x) + Attribute("y", y + shift) + " text-anchor=\"" + style.anchor +
                      "\" font-family=\"" + font + '"' + Attribute("font-size", style.size) + " fill=\"" + paint.text +
                      '"';
    svg += Attribute("font-weight", weight);
    if (edge > 0)
      svg += " stroke=\"" + paint.text + '"' + Attribute("stroke-width", edge) + " stroke-linejoin=\"round\"";
    return Drawing(svg + ">" + letter + "</text>");
  };
  double edge = style.font == Font::Running || style.edge.None() ? 0
                : style.edgeWidth < 0                            ? style.size * 0.2
                                                                 : style.edgeWidth;
  Drawing drawing;
  if (edge > 0 && style.drop > 0) drawing += layer(style.drop, style.edge, edge);
  if (edge > 0) drawing += layer(0, style.edge, edge);
  return drawing + layer(0, style.fill, 0);
}

std::string SvgDocument(const Drawing& drawing, Frame frame) {
  std::string found;
  {
    std::set<std::string, std::less<>> names;
    std::lock_guard guard(definitionsLock);
    Collect(drawing.Svg(), names, found);
  }
  return "<svg xmlns=\"http://www.w3.org/2000/svg\"" + Attribute("width", frame.width) +
         Attribute("height", frame.height) + " viewBox=\"" + SvgText(frame.x, frame.y, frame.width, frame.height) +
         "\">\n<defs>\n" + found + "</defs>\n" + drawing.Svg() + "\n</svg>\n";
}

Image Render(const Drawing& drawing, Frame frame, double pixelsPerUnit) {
  return SvgRenderer(SvgDocument(drawing, frame))
      .Render(int(std::lround(frame.width * pixelsPerUnit)), int(std::lround(frame.height * pixelsPerUnit)));
}
