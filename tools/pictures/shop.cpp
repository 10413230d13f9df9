// The shop's start page: the awning, the counter, and the signs for the other pages.
#include "tools/pictures/bubbles.h"
#include "tools/pictures/icons.h"
#include "tools/pictures/kit.h"
#include "tools/pictures/pictures.h"
#include "tools/pictures/scenery.h"

namespace {
Drawing Stripe(Tone high, Tone low) {  // a stripe of the awning, with a round end and a shadow
  const char* cloth = "M3 0H117V74C117 100 96 108 60 108C24 108 3 100 3 74Z";
  return Path(cloth, ink).At(0, 9).Faded(0.3) + Path(cloth, VerticalGradient({high, low}), ink, 4.6);
}

Drawing Pole() { return Rect(2, 2, 116, 16, 8, Pearl(), ink, 4.4) + Line("M20 7H100", white, 3).Faded(0.8); }

Drawing Counter() {
  Drawing planks = Rect(0, 2, 1680, 300, 0, Linear(0, 0, 0, 170, {{0, "#e8b07a"}, {0.3, "#c98a5a"}, {1, "#7a4424"}}));
  for (int i = 0; i <= 10; i++) planks += Line(SvgText("M", 40 + i * 160, 34, "V300"), "#7a4424", 4).Faded(0.6);
  return planks + Line("M0 2H1680", ink, 5) + Line("M0 13H1680", "#ffd9a8", 7);
}

// Another picture of the game, with its middle at x, y.
Drawing Ware(const std::string& name, double x, double y, double width, double turn = 0) {
  for (const PictureGroup& group : AllPictures())
    for (const Picture& picture : group.pictures)
      if (const Frame& frame = picture.frame; picture.name == name)
        return picture.draw()
            .At(-frame.x - frame.width / 2, -frame.y - frame.height / 2)
            .At(x, y, turn, width / frame.width);
  throw std::runtime_error("There is no picture called " + name);
}

Drawing Doll(bool squid, Tone tone) {  // a spectator with an outline
  const Drawing doll = Spectator(squid, tone, true), shadow = doll.Silhouette(ink);
  return Each(12, [&](int i) { return shadow.At(3 * std::cos(i * 0.5236), 3 * std::sin(i * 0.5236)); }) + doll;
}

// Shelves in the counter's front, one for each page of the shop. Their goods are drawn into them, because the atlases
// with the original pictures are large.
const std::pair<const char*, Drawing (*)()> shelves[] = {
    {"Fighters",
     [] { return Doll(false, "#5cc4ff").At(58, 92, 0, 1.12) + Doll(true, "#ff7f8f").At(142, 92, 0, 1.12); }},
    {"Looks",
     [] {
       return Ware("BattleGrid/Thumbnails/Battlegrid Type 5 - Emerald CROPPED", 52, 60, 84) +
              Ware("Switcher/Rare/Switcher Sunflower", 146, 62, 84) +
              Ware("Bubbles/Fabulous/Bubble Type 4 - Fruit Yellow", 100, 74, 62);
     }},
    {"Arenas",
     [] {
       return Ware("Stages/FarmlandRound", 50, 61, 90) + Ware("Covers/Record", 160, 66, 72) +
              Ware("Covers/MagnificentIdiot", 114, 66, 80, 4);
     }},
    {"Boosts",
     [] {
       return Ware("Enhancers/Rapid_Rainbow", 54, 66, 78, -6) + Ware("Enhancers/Stun_Enhancer", 146, 66, 78, 6) +
              Ware("Amplifiers/Amplifier", 100, 68, 78);
     }},
    {"VIP",
     [] {
       return Ware("Vip/Medal2", 52, 70, 90) + Ware("Vip/Medal4", 148, 70, 90) + Ware("Vip/Medal3", 100, 62, 116);
     }},
    {"Treasure", [] { return Ware("Heaps/Shell5", 74, 58, 124) + Ware("Heaps/Pearl3", 142, 76, 100); }},
};
Drawing Shelf(const Drawing& goods) {
  return Rect(4, 4, 192, 122, 18, "#4a2430", ink, 5) + Rect(9, 9, 182, 30, 12, ink).Faded(0.35) +
         Path("M7 100H193V112Q193 123 182 123H18Q7 123 7 112Z", VerticalGradient({"#e8b07a", "#a8643c"}), ink, 4.4) +
         Line("M18 106H182", "#ffd9a8", 4) + goods;
}
}  // namespace

PictureGroup ShopPictures() {
  PictureGroup group{.name = "shop"};
  auto add = [&](const char* name, Frame frame, std::function<Drawing()> draw) {
    group.pictures.push_back({std::string("Shop/") + name, frame, std::move(draw)});
  };
  auto addSliced = [&](const char* name, Frame frame, double side, std::function<Drawing()> draw) {
    add(name, frame, std::move(draw));
    group.pictures.back().border = {side, 20, side, 50};
  };
  addSliced("StripeCoral", {0, 0, 120, 120}, 50, [] { return Stripe("#f4515f", "#c42a50"); });
  addSliced("StripeBlue", {0, 0, 120, 120}, 50, [] { return Stripe("#3a9cf0", "#2260cc"); });
  addSliced("StripeOpen", {0, 0, 120, 120}, 50, [] { return Stripe("#ffffff", "#ffeed6"); });
  add("Pole", {0, 0, 120, 20}, Pole);
  group.pictures.back().border = {20, 9, 20, 9};
  add("Counter", {0, 0, 1680, 300}, Counter);
  group.pictures.back().resolutionScale = 0.5;
  for (const auto& [page, goods] : shelves)
    add((std::string("Shelf") + page).c_str(), {0, 0, 200, 130}, [goods] { return Shelf(goods()); });
  add("Arenas", Frame::Around(44, 27), [] { return Icon("World").At(-16, 0) + Icon("Music").At(18, 2, 0, 0.92); });
  add("Treasure", Frame::Around(44, 27), [] { return Icon("Shell").At(15, 0) + Icon("Pearl").At(-15, 3, 0, 0.92); });
  add("Bubbles", Frame::Around(44, 44),
      [] { return Bubble("Green").At(-13, -7, 0, 0.76) + Bubble("Red").At(12, 8, 0, 0.76); });
  return group;
}
