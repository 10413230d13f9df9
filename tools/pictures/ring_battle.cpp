// Pictures that only the classic battle uses.
#include "tools/pictures/hud.h"
#include "tools/pictures/pictures.h"

namespace {
// An icon that shows whether a side can shoot. The game fills it during reloading. Its gems show the fighter's speed.
Drawing ReadyIcon(Clan clan, int gems) {
  Drawing icon = ClanBadge(clan, gems ? ClanBadgeState::Awake : ClanBadgeState::Asleep);
  for (int i = 0; i < gems; i++) {
    Vec2 at = PointOnCircle(0, 0, 55, 180 + (i - (gems - 1) / 2.) * 17);
    icon += Circle(at.x, at.y, 6.6, "#ffe34d", ink, 3);
  }
  return icon;
}

// Drawn in puzzles in place of the board, for the side without rings.
Drawing Homebase(const BoardLook& look) {
  return Circle(0, 0, 122, ink).Faded(0.42) + Circle(0, 0, 118, look.rim) +
         Circle(0, 0, 113, Mix("#1a2a6c", look.deep, 0.6)) +
         Circle(0, 0, 106, "none", look.light, 3).Faded(0.6).Dashed(0.1, 11.1);
}
}  // namespace

PictureGroup RingBattlePictures() {
  PictureGroup group{.name = "ring_battle", .gameUnit = worldUnit};
  auto add = [&](const std::string& name, Frame frame, std::function<Drawing()> draw) {
    group.pictures.push_back({name, frame, std::move(draw)});
  };
  for (auto [name, clan] : {std::pair{"Ika", Clan::Squid}, {"Tako", Clan::Octopus}, {"Mermaid", Clan::Mermaid}}) {
    add(std::string("Icon_") + name + "_Inactive", Frame::Around(64, 66), [clan] { return ReadyIcon(clan, 0); });
    for (int speed = 1; speed <= 4; speed++)
      add(std::string("Icon_") + name + "_Active" + std::to_string(speed), Frame::Around(64, 66),
          [=] { return ReadyIcon(clan, speed); });
  }
  add("BattleGrid_Homebase_Ika", Frame::Around(124, 124), [] { return Homebase(squidBoard); });
  add("BattleGrid_Homebase_Tako", Frame::Around(124, 124), [] { return Homebase(octopusBoard); });
  return group;
}
