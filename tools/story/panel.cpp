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

Drawing DrawFighter(CharacterNameID who, const PanelPose& look) {
  Fighter fighter = FighterOf(who);
  if (look.bare) fighter.hat = {};
  Pose pose = PoseOf(fighter);
  Drawing effect;
  if (look.state) {
    fighter = WithFreeHand(fighter);
    for (const Movement& movement : MovementsOf(fighter)) {
      if (movement.state != look.state) continue;
      pose = FramesOf(movement, fighter)[KeyFrame(movement)];
      pose.ball = 0;
      if (!look.effects || movement.effect.empty()) continue;
      const FighterEffect& shown = FighterEffectCalled(movement.effect);
      effect = shown.draw(shown.frames / 2);
    }
  }
  if (look.eyes.back != Eye::None) pose.eyes = look.eyes;
  if (look.mouth != Mouth::None) pose.mouth = look.mouth;
  for (auto& [part, move] : look.moves) pose[part] = move;
  if (look.armFront.shoulder != 0) pose.armFront = look.armFront;
  Drawing shadow;
  if (!look.floats) shadow = Ellipse(-4, 1, fighter.body == Build::Squid ? 64 : 80, 8.5, "#0a1030").Faded(0.32);
  return shadow + Draw(fighter, pose) + effect;
}

Panel& Panel::SetBackground(const Stage& place, View view, bool crowd) {
  drawing += (crowd ? place.WithCrowd() : place.drawing)
                 .At(width / 2 - view.x * view.near, height / 2 - view.y * view.near, 0, view.near);
  return *this;
}

Panel& Panel::Tint(Tone tone, double opacity) {
  drawing += Rect(0, 0, width, height, 0, tone).Faded(opacity);
  return *this;
}

Panel& Panel::Add(double x, double y, const Drawing& what, double size, double turn) {
  drawing += what.At(x, y, turn, size);
  return *this;
}

Panel& Panel::AddFighter(CharacterNameID who, double x, double y, double size, const PanelPose& look) {
  drawing += DrawFighter(who, look).At(x, y, 0, size, std::abs(size));
  return *this;
}

Panel& Panel::AddPeekingFighter(CharacterNameID who, double x, double y, double size, double hidden) {
  drawing += DrawFighter(who, {.floats = true})
                 .At(x, y + hidden, 0, size, std::abs(size))
                 .ClippedTo(SvgText("M-200 -300H", width + 200, "V", y, "H-200Z"));
  return *this;
}

Panel& Panel::AddSpeech(double x, double y, double w, double h, Vec2 mouth) {
  const bool below = mouth.y > y + h / 2;
  const double foot = std::clamp(double(mouth.x) + (mouth.x < x + w / 2 ? 26 : -26), x + 44, x + w - 44);
  const double edge = below ? y + h - 3 : y + 3;
  const std::string tip = SvgText("M", foot - 17, edge, "L", mouth, "L", foot + 17, edge, "Z");
  drawing += Path(tip, ink, ink, 9) + Rect(x - 4, y - 4, w + 8, h + 8, 29, ink) + Path(tip, "#fffaf0") +
             Rect(x, y, w, h, 25, "#fffaf0");
  return *this;
}
