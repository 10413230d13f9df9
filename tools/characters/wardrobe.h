// Materials and small shapes for the costumes of all fighters.
#pragma once
#include <tuple>

#include "tools/characters/rig.h"

inline constexpr Tone gold = "#ffc93c", deepGold = "#d9791c";

inline Paint Gold() { return BoxLinear(0, 0, 0, 1, {{0, "#fff0a0"}, {0.45, gold}, {1, "#e8861f"}}); }
inline Paint Steel() { return BoxLinear(0, 0, 1, 1, {{0, "#fff"}, {0.5, "#c9d9ea"}, {1, "#7f93b8"}}); }
inline Paint Linen() { return VerticalGradient({"#fff", "#cfd8f2"}); }
inline Paint Scarlet() { return VerticalGradient({"#ff5f5c", "#c4163e"}); }
inline Paint Brass() { return BoxLinear(0, 0, 1, 1, {{0, "#fff3b8"}, {0.4, "#f3b23c"}, {1, "#a3561c"}}); }
Paint BallGradient(const std::vector<Tone>& tones);  // shading of a ball, lit from the upper left

// Shapes and lines with an ink outline.
inline Drawing OutlinedShape(const std::string& path, const Paint& fill, double edge = 4.6) {
  return Path(path, fill, ink, edge);
}
inline Drawing OutlinedLine(const std::string& path, const Paint& colour, double width, double edge = 7) {
  return Line(path, ink, width + edge) + Line(path, colour, width);
}
Drawing Petals(int count, double radius, double size, const Paint& fill, double edge = 3.4);

// The parameters of a drawing function, as a tuple.
template <class Draw>
struct RowOf : RowOf<decltype(&Draw::operator())> {};
template <class Draw, class... Values>
struct RowOf<Drawing (Draw::*)(Values...) const> {
  using Type = std::tuple<Values...>;
};
// Draws the same thing several times, with different values:
//   DrawForEach([](double x, double y) { return Circle(x, y, 5, white); }, {{1, 2}, {3, 4}})
template <class Draw>
Drawing DrawForEach(Draw draw, std::initializer_list<typename RowOf<Draw>::Type> rows) {
  Drawing all;
  for (const auto& row : rows) all += std::apply(draw, row);
  return all;
}

// The usual stance of a clan's fighters: one hand up, with a prop, and the other on the hip.
inline constexpr ArmPose squidHandUp{-84, -62, 146}, squidHandOnHip{74, -140};
inline constexpr ArmPose octopusHandUp{-84, -60, 144}, octopusHandOnHip{76, -128};

// All fighters, with a file for each group.
std::vector<Fighter> SquidsAtWork();
std::vector<Fighter> SquidsAtPlay();
std::vector<Fighter> OctopusesAtWork();
std::vector<Fighter> OctopusesAtPlay();
std::vector<Fighter> SquidGuests();
std::vector<Fighter> OctopusGuests();
std::vector<Fighter> Visitors();  // fighters of neither clan
