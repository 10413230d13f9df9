#include "tools/story/panel.h"

#include "tools/characters/effects.h"
#include "tools/characters/movements.h"
#include "tools/characters/rig.h"

// The frame with the longest duration, or the middle one if all are equal.
static size_t KeyFrame(const Movement& movement) {
  auto& frames = movement.frames;
  double longest = std::ranges::max(frames);
  return std::ranges::count(frames, longest) > 1 ? frames.size() / 2
                                                 : size_t(std::ranges::find(frames, longest) - frames.begin());
}

Drawing Play(CharacterNameID who, const Acting& acting) {
  Fighter fighter = FighterOf(who);
  if (acting.bare) fighter.hat = {};
  Pose pose = PoseOf(fighter);
  Drawing effect;
  if (acting.state) {
    fighter = InBattle(fighter);
    for (const Movement& movement : MovementsOf(fighter)) {
      if (movement.state != acting.state) continue;
      pose = FramesOf(movement, fighter)[KeyFrame(movement)];
      pose.ball = 0;
      if (!acting.effects || movement.effect.empty()) continue;
      const FighterEffect& shown = FighterEffectCalled(movement.effect);
      effect = shown.draw(shown.frames / 2);
    }
  }
  if (acting.eyes.back != Eye::None) pose.eyes = acting.eyes;
  if (acting.mouth != Mouth::None) pose.mouth = acting.mouth;
  for (auto& [part, move] : acting.moves) pose[part] = move;
  if (acting.armFront.shoulder != 0) pose.armFront = acting.armFront;
  Drawing shadow;
  if (!acting.floats) shadow = Ellipse(-4, 1, fighter.body == Build::Squid ? 64 : 80, 8.5, "#0a1030").Faded(0.32);
  return shadow + Draw(fighter, pose) + effect;
}

Panel& Panel::At(const Stage& place, View view, bool crowd) {
  drawing += (crowd ? place.Whole() : place.drawing)
                 .At(width / 2 - view.x * view.near, height / 2 - view.y * view.near, 0, view.near);
  return *this;
}

Panel& Panel::Dusk(Tone tone, double opacity) {
  drawing += Rect(0, 0, width, height, 0, tone).Faded(opacity);
  return *this;
}

Panel& Panel::Put(double x, double y, const Drawing& what, double size, double turn) {
  drawing += what.At(x, y, turn, size);
  return *this;
}

Panel& Panel::Who(CharacterNameID who, double x, double y, double size, const Acting& acting) {
  drawing += Play(who, acting).At(x, y, 0, size, std::abs(size));
  return *this;
}

Panel& Panel::Peek(CharacterNameID who, double x, double y, double size, double hidden) {
  drawing += Play(who, {.floats = true})
                 .At(x, y + hidden, 0, size, std::abs(size))
                 .Inside(Way("M-200 -300H", width + 200, "V", y, "H-200Z"));
  return *this;
}

Panel& Panel::Say(double x, double y, double w, double h, Vec2 mouth) {
  const bool below = mouth.y > y + h / 2;
  const double foot = std::clamp(double(mouth.x) + (mouth.x < x + w / 2 ? 26 : -26), x + 44, x + w - 44);
  const double edge = below ? y + h - 3 : y + 3;
  const std::string tip = Way("M", foot - 17, edge, "L", mouth, "L", foot + 17, edge, "Z");
  drawing += Path(tip, ink, ink, 9) + Rect(x - 4, y - 4, w + 8, h + 8, 29, ink) + Path(tip, "#fffaf0") +
             Rect(x, y, w, h, 25, "#fffaf0");
  return *this;
}
