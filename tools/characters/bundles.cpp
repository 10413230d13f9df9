#include "tools/characters/bundles.h"

#include <numeric>

#include "game/foundation/char_name_id_converter.h"
#include "tools/characters/effects.h"
#include "tools/characters/rig.h"
#include "tools/pictures/effects.h"

namespace {

// In battle pictures, the origin is the middle of the whirlpool, and the fighter's feet are 70 units below it.
constexpr double battleScale = 0.76, feet = 70;
const Frame battleFrame = Frame::Around(200, 200);
constexpr double sharp = 1.5;  // pixels per unit at 1920 x 1080
constexpr double quick = 0.7;  // pixels per unit for pictures that are only seen for a moment

std::string NameFor(const Fighter& f) { return CharNameIDConverter::ToString(f.id); }
std::string FrameName(const Fighter& f, const Movement& m, size_t frame) {
  return "Characters/" + NameFor(f) + "/" + m.state + "_" + std::to_string(frame);
}
std::string EffectName(const FighterEffect& effect, int frame) {
  return "Characters/Effects/" + std::string(effect.name) + "_" + std::to_string(frame);
}

// Scales a fighter for the battle, and mirrors it so that it faces left. On the left side, the game mirrors it again.
Drawing AsInBattle(const Drawing& figure, double size) {
  return figure.At(0, feet, 0, -battleScale * size, battleScale * size);
}

// Draws ink blots on a fighter who was hit.
Drawing InkOn(const Drawing& figure) {
  constexpr double blots[][4] = {{-40, -170, 1.15, 20}, {52, -152, 0.85, 70}, {-48, -86, 0.9, 140}, {30, -44, 1, 40},
                                 {10, -214, 1.05, -30}, {-76, -18, 0.7, 0},   {90, -10, 0.75, 90}};
  Drawing ink = Line("M48 -136L48 -118M-36 -150L-36 -128", "#2a1a5c", 7);
  int shape = 0;
  for (auto [x, y, size, turn] : blots) ink += Blot(shape++ % 3).At(x, y, turn, size);
  return figure + ink;
}

Drawing PhotoWall(const Fighter& f) {
  const auto [high, low] = ClanColoursOf(f);
  return Rect(-64, -64, 128, 128, 0, VerticalGradient({high, low})) + Beams(110, white, 12).Faded(0.22);
}

// Squids animate fast, octopuses slowly. The defence animation has the same length for all fighters, so that both
// players' fighters start and end it together before a match.
float TempoOf(const Fighter& f, const Movement& m) {
  constexpr float tempos[] = {1.06f, 0.93f, 1, 0.9f};
  return m.state.starts_with("DEFENCE") ? 1 : tempos[size_t(f.body)];
}

}  // namespace

Drawing Bust(const Drawing& figure, const Fighter& f) {
  switch (f.body) {
    case Build::Squid: return figure.At(-7, 88, 0, 0.71);
    case Build::Shark: return figure.At(-12, 82, 0, 0.6);
    default: return figure.At(-10, 88, 0, 0.71);
  }
}

PortraitColours ClanColoursOf(const Fighter& f) {
  constexpr PortraitColours colours[] = {
      {"#ffc08a", "#e0455f"}, {"#8fe0ff", "#2f6bea"}, {"#c8fff0", "#1f9c96"}, {"#dfe9f8", "#5f73a8"}};
  return colours[size_t(f.body)];
}

Pose ReadyPose(const Fighter& f) {
  Pose pose = PoseOf(f);
  pose[Part::Body].turn = 4, pose[Part::Head].turn = -3;
  pose.eyes = Eye::Fierce;
  if (pose.mouth != Mouth::Laugh && pose.mouth != Mouth::Teeth) pose.mouth = Mouth::Smirk;
  return pose;
}

Pose ProudPose(const Fighter& f) {
  Pose pose = PoseOf(f);
  pose[Part::Body] = {-3, 0, -2, 0.99, 1.02}, pose[Part::Head].turn = 4;
  pose[Part::Hat].turn = -4 * f.hatSway, pose[Part::Back].turn = -6 * f.backSway;
  pose[Part::FinBack].turn = 8, pose[Part::FinFront].turn = -6;
  pose[Part::Leg1].bend = 10, pose[Part::Leg5].bend = -12;
  if (pose.mouth == Mouth::Smile || pose.mouth == Mouth::Smirk || pose.mouth == Mouth::Flat) pose.mouth = Mouth::Grin;
  return pose;
}

std::string BundlePath(const Fighter& f) {
  std::string path = "characters/" + NameFor(f);
  std::ranges::transform(path, path.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 'a' - 'A') : c; });
  return path;
}

using Topping = Drawing (*)(const Drawing&);

static Picture FramePicture(const std::string& name, std::shared_ptr<Fighter> f, const Pose& pose, Topping onTop = {}) {
  return {name, battleFrame, [=] {
            Drawing figure = Draw(*f, pose);
            return AsInBattle(onTop ? onTop(figure) : figure, f->battleSize);
          }};
}

PictureGroup MovementPictures(const Fighter& fighter) {
  auto f = std::make_shared<Fighter>(WithFreeHand(fighter));
  PictureGroup group{.name = BundlePath(fighter), .pixelsPerUnit = sharp, .gameUnit = worldUnit, .maxPixels = 6.2e6};
  for (const Movement& movement : MovementsOf(*f)) {
    std::vector<Pose> frames = FramesOf(movement, *f);
    for (size_t i = 0; i < frames.size(); i++) {
      group.pictures.push_back(FramePicture(FrameName(fighter, movement, i), f, frames[i]));
      if (movement.frames[i] < 0.1) group.pictures.back().resolutionScale = quick;
    }
  }
  group.pictures.push_back(
      FramePicture("Characters/" + NameFor(fighter) + "_Pose_Lose_Inked", f, ResultPosesOf(*f).inked, InkOn));
  return group;
}

// The idle animation in the character selection. Unlike in battles, the fighter holds all props.
static Movement AtEase(const std::shared_ptr<Fighter>& f) {
  return {.state = "AT_EASE",
          .at = [f](double now) { return Idle(*f, std::fmod(now, breath)); },
          .frames = std::vector<double>(20, breath / 20),
          .loops = true};
}

PictureGroup SelectionPictures(const Fighter& fighter) {
  auto f = std::make_shared<Fighter>(fighter);
  PictureGroup group{.name = BundlePath(fighter) + "_selection",
                     .pixelsPerUnit = 2 * sharp,
                     .gameUnit = worldUnit,
                     .maxPixels = 3.6e6};
  const Movement movement = AtEase(f);
  for (const Pose& pose : FramesOf(movement, *f))
    group.pictures.push_back(FramePicture(FrameName(fighter, movement, group.pictures.size()), f, pose));
  return group;
}

static Picture Avatar(const Fighter& fighter, const char* kind, std::function<Drawing()> draw) {
  return {"Characters/" + NameFor(fighter) + kind, Frame::Around(64, 64), std::move(draw)};
}

PictureGroup FacePictures() {
  PictureGroup group{.name = "characters/faces", .pixelsPerUnit = sharp};
  for (const Fighter& fighter : Cast()) {
    auto f = std::make_shared<Fighter>(fighter);
    group.pictures.push_back(Avatar(fighter, "_Avatar", [f] { return Bust(Draw(*f, PoseOf(*f)), *f); }));
    group.pictures.push_back(Avatar(fighter, "_Avatar_Locked", [f] {
      return Draw(*f, PoseOf(*f)).At(0, 50, 0, 0.42 * f->battleSize).Silhouette("#2c2360");
    }));
  }
  return group;
}

PictureGroup PortraitPictures(const Fighter& fighter) {
  auto f = std::make_shared<Fighter>(fighter);
  auto battle = std::make_shared<Fighter>(WithFreeHand(fighter));
  PictureGroup group{.name = BundlePath(fighter) + "_portraits", .maxPixels = 1.6e6};
  std::string name = "Characters/" + NameFor(fighter);
  auto avatar = [&](const char* kind, std::function<Drawing()> draw) {
    group.pictures.push_back(Avatar(fighter, kind, std::move(draw)));
  };
  avatar("_Inked_Avatar", [f] {
    Pose pose = PoseOf(*f);
    pose.eyes = Eye::Worry, pose.mouth = Mouth::Wavy;
    return Bust(InkOn(Draw(*f, pose)), *f);
  });
  avatar("_Avatar_Unlocked", [f] {
    Pose pose = PoseOf(*f);
    pose.eyes = Eye::Happy, pose.mouth = Mouth::Laugh;
    return Bust(Draw(*f, pose), *f);
  });
  avatar("_Avatar_Photo", [f] { return PhotoWall(*f) + Bust(Draw(*f, ProudPose(*f)), *f); });

  const Frame standing{-215, -355, 430, 400};
  auto pose = [&](const char* kind, std::shared_ptr<Fighter> who, const Pose& pose) {
    group.pictures.push_back(
        {name + kind, standing, [=] { return Draw(*who, pose).Scaled(who->battleSize, who->battleSize); }});
  };
  pose("_Pose_VS", f, ReadyPose(*f));
  pose("_Pose_Dynamic", f, ProudPose(*f));
  pose("_Pose_Win", battle, ResultPosesOf(*battle).won);
  pose("_Pose_Draw", battle, ResultPosesOf(*battle).drawn);
  auto emptyHanded = std::make_shared<Fighter>(*battle);
  emptyHanded->propBack = {};
  pose("_Pose_Lose", emptyHanded, ResultPosesOf(*emptyHanded).lost);
  return group;
}

PictureGroup FighterEffectPictures() {
  PictureGroup group{.name = "characters/effects", .pixelsPerUnit = 1.1, .gameUnit = worldUnit};
  for (const FighterEffect& effect : FighterEffects())
    for (int i = 0; i < effect.frames; i++)
      group.pictures.push_back({EffectName(effect, i), battleFrame, [=] { return AsInBattle(effect.draw(i), 1); }});
  return group;
}

static CharacterBundleFile::Movement ListOf(const Fighter& fighter, const Movement& m) {
  CharacterBundleFile::Movement to;
  to.speed = TempoOf(fighter, m), to.loops = m.loops;
  std::vector<size_t> order = m.order;
  if (order.empty()) order.resize(m.frames.size()), std::iota(order.begin(), order.end(), 0);
  for (size_t i : order) to.body.push_back({FrameName(fighter, m, i), float(m.frames[i])});
  if (m.effect.empty()) return to;
  const FighterEffect& effect = FighterEffectCalled(m.effect);
  for (int i = 0; i < effect.frames * effect.times; i++)
    to.effects.push_back({EffectName(effect, i % effect.frames), float(effect.seconds)});
  to.effectsFrom = m.effectFrom, to.holdsLastEffect = m.holdsEffect;
  return to;
}

CharacterBundleFile BundleFile(const Fighter& fighter) {
  CharacterBundleFile file;
  for (const Movement& m : MovementsOf(WithFreeHand(fighter))) file.movements[m.state] = ListOf(fighter, m);
  file.atEase = ListOf(fighter, AtEase(std::make_shared<Fighter>(fighter)));
  const std::pair<const char*, std::vector<const char*>> calls[] = {{"Attack", {"attack", "attack-2", "attack-3"}},
                                                                    {"Defence_Charge_Lead", {"attack-3"}},
                                                                    {"Receive_Damage", {"hit", "hit-2", "hit-3"}},
                                                                    {"Win", {"win"}},
                                                                    {"Lose", {"lose"}}};
  for (const auto& [state, clips] : calls) {
    std::string& list = file.texts[NameFor(fighter) + "_" + state + "_Audio_Bundle.g"];
    for (const char* clip : clips) list += "sound/voices/" + std::string(fighter.voice) + "-" + clip + "\n";
  }
  return file;
}
