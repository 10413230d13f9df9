// The flags of all countries, from the package iso-flags-svg, with round corners and an ink outline.
#include "server/protocol/country.h"
#include "tools/pictures/icons.h"
#include "tools/pictures/pictures.h"

namespace {
Drawing FlagOf(const std::string& code) {
  constexpr double w = 64, h = 48;
  std::string cloth = RoundRectPath(-w / 2, -h / 2, w, h, 7);
  Drawing inside =
      code.empty() ? Rect(-w / 2, -h / 2, w, h, 0, VerticalGradient({"#9fb0f0", "#5a6fc9"})) + Icon("Shell").Faded(0.9)
                   : PictureFile("/usr/share/iso-flags-svg/country-4x3/" + code + ".svg", {-w / 2, -h / 2, w, h});
  // Shading that makes the flag look like waving cloth.
  Paint wave = BoxLinear(0, 0, 1, 0.12,
                         {{0, white, 0.28}, {0.3, white, 0}, {0.55, ink, 0.16}, {0.8, white, 0.14}, {1, ink, 0.1}});
  return inside.ClippedTo(cloth) + Path(cloth, wave, ink, 4);
}
}  // namespace

PictureGroup FlagPictures() {
  PictureGroup group{.name = "flags", .pixelsPerUnit = 1.5};
  auto add = [&](const std::string& name, const std::string& code) {
    group.pictures.push_back({"Countryflags/" + name, Frame::Around(34, 26), [code] { return FlagOf(code); }});
  };
  add("NAFlag", "");
  for (auto [name, code] : countries) add(name, code);
  return group;
}
