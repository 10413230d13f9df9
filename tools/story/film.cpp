// Pictures for the ending film: its characters in several poses, the stairs, and props.
#include "tools/story/film.h"

#include "tools/pictures/effects.h"
#include "tools/story/panel.h"
#include "tools/story/props.h"

using enum CharacterNameID;

static constexpr Frame puppet{-215, -355, 430, 400};  // as large as the fighters' _Pose_ pictures
static constexpr double bubble = 190;                 // radius of the king's bubble

// The king without his crown, which is a separate picture.
static Drawing King(Eye eyes, Mouth mouth) {
  return DrawFighter(TAKO_KING, {.eyes = eyes, .mouth = mouth, .floats = true, .bare = true});
}

// A lump in the curtain, behind which something hides.
static Drawing Lump() {
  return Path("M-78 70V0A78 78 0 0 1 78 0V70Z",
              Linear(0, -78, 0, 70, {{0, "#f0688a"}, {0.5, "#c23a5c", 0.8}, {1, "#b0304f", 0}})) +
         Line("M-78 0A78 78 0 0 1 78 0", ink, 6) + Line("M-56 -12A62 62 0 0 1 -8 -55", "#ffc0cc", 6).Faded(0.8);
}

PictureGroup FilmPictures() {
  PictureGroup group{.name = "story/film", .pixelsPerUnit = 1.5};
  auto add = [&](const std::string& name, Frame frame, std::function<Drawing()> draw) {
    group.pictures.push_back({"Film/" + name, frame, std::move(draw)});
  };
  auto act = [&](const std::string& name, CharacterNameID who, const PanelPose& look) {
    add(name, puppet, [=] { return DrawFighter(who, look); });
  };
  act("KingWorries", TAKO_KING, {.eyes = Eye::Worry});
  act("KingLooksDown", TAKO_KING, {.eyes = Eye::Sad, .mouth = Mouth::Frown, .moves = {{Part::Body, {7, 3}}}});
  act("ScientistGrins", IKA_SCIENTIST, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  act("HippieBlows", TAKO_HIPPIE, {.eyes = Eye::Shut, .mouth = Mouth::O});
  act("ChefBlows", TAKO_CHEF, {.state = "IDLE", .eyes = Eye::Shut, .mouth = Mouth::O});
  for (auto [name, who] : {std::pair("Boxer", IKA_BOXER), {"Punk", IKA_PUNK}}) {
    act(name + std::string("Waits"), who, {.state = "DRAW", .effects = false});
    act(name + std::string("Yawns"), who, {.state = "DRAW", .eyes = Eye::Shut, .mouth = Mouth::O, .effects = false});
    act(name + std::string("Sleeps"), who,
        {.state = "LOSE_LEAD", .eyes = Eye::Shut, .mouth = Mouth::O, .effects = false});
    act(name + std::string("Pushes"), who, {.state = "ATTACK"});
  }
  add("KingInBubble", puppet, [] { return King(Eye::Worry, Mouth::Smile); });
  add("KingPushed", puppet, [] { return King(Eye::Wide, Mouth::Shout); });
  add("KingFlies", puppet, [] { return King(Eye::Happy, Mouth::Laugh); });
  add("Crown", puppet, [] { return FighterOf(TAKO_KING).hat; });
  add("BubbleBack", Frame::Around(bubble + 8, bubble + 8), [] { return BubbleBack(bubble); });
  add("BubbleFront", Frame::Around(bubble + 8, bubble + 8), [] { return BubbleFront(bubble); });
  add("Ring", {-104, -104, 208, 300}, [] { return GoldenRing(88); });
  add("Breath", {-4, -30, 110, 60}, [] { return Breath(96); });
  add("Bang", Frame::Around(240, 240),
      [] { return Burst(216, "#ffe34d", 12, 4) + Burst(148, white, 10, 2) + Burst(80, "#ff8a5c", 9, 6); });
  add("Lump", {-84, -84, 168, 154}, Lump);
  for (int i = 1; i <= 10; i++) add("Print" + std::to_string(i), {-24, -44, 48, 60}, [i] { return Footprint(i); });
  return group;
}

// Two backgrounds of the ending film: the whole stairs, and their top from close by.
PictureGroup StairsPictures() {
  PictureGroup group{.name = "story/stairs", .pixelsPerUnit = 1.2};
  group.pictures.push_back({"Film/Stairs", {Stage::left, Stage::top, Stage::width, Stage::height}, [] {
                              return Stairs({.scientist = true}).drawing;
                            }});
  group.pictures.push_back(
      {"Film/StairsTop", {Stage::left, Stage::top, Stage::width, Stage::height}, [] {
         constexpr double near = 1.44;
         return Rect(Stage::left, Stage::top, Stage::width, Stage::height, 0, "#3a2a86") +
                Stairs({.broad = 2.7}).drawing.At(640 - 640 * near, 360 - 190 * near, 0, near) +
                Rect(Stage::left, Stage::top, Stage::width, Stage::height, 0, "#2a1a6e").Faded(0.2);
       }});
  return group;
}
