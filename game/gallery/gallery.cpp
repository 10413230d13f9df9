#include "game/gallery/gallery.h"

#include "engine/core/clock.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/picture.h"
#include "engine/motion/moves.h"
#include "engine/text/rich_text.h"

void GalleryPage::Count() {
  presses++;
  counter->text = std::to_string(presses) + (presses == 1 ? " time" : " times");
}

void NumberLabel::Set(float value) { label->text = std::to_string(int(std::lround(value))) + unit; }

constexpr float moveSeconds = 1.2f, pauseSeconds = 0.4f;  // how long the ball moves, and pauses at each end

void EaseCurve::Draw(Painter& painter, const Placement& place, const Box& box, float opacity) {
  constexpr int steps = 28;
  constexpr float thickness = 4, ball = 9;
  Vec2 size = box.Size();
  auto at = [&](float t) { return box.min + size * Vec2{t, 0.22f + 0.56f * Eased(ease, t)}; };
  auto dot = [&](Vec2 middle, float radius, const Picture& picture, Color tint) {
    painter.Quad(place, {middle - Vec2{radius, radius}, middle + Vec2{radius, radius}}, picture, tint);
  };
  for (int i = 0; i < steps; i++) {
    Vec2 from = at(float(i) / steps), way = at(float(i + 1) / steps) - from;
    float length = way.Length();
    Placement line = place * Placement::Of(from, std::atan2(way.y, way.x) * float(180 / M_PI), {1, 1});
    painter.Quad(line, {{-1, -thickness / 2}, {length + 1, thickness / 2}}, Picture::White(), color.Faded(opacity));
  }
  float time =
      std::clamp((float(std::fmod(now.real, moveSeconds + 2 * pauseSeconds)) - pauseSeconds) / moveSeconds, 0.0f, 1.0f);
  if (auto bubble = Get<Picture>("Bubbles/Yellow")) dot(at(time), ball, *bubble, Color().Faded(opacity));
}

void EaseTable::OnCreate() {
  for (auto [name, value] : NamesOf(Ease()).all) {
    if (Ease(value) == Ease::Unset) continue;
    Node* one = card->Copy(node);
    one->InChildren<EaseCurve>()->ease = Ease(value);
    one->InChildren<Label>()->text = name;
  }
}

void ImageFills::Set(float share) {
  for (auto& image : images) image->fill = share;
}

void FigureOfEight::OnFrame() {
  float angle = float(now.real) * 2.6f, apart = 5 / float(std::max(nodes.size(), size_t(1)));
  for (auto& one : nodes) {
    one->rect->position = {150 * std::sin(angle), 70 * std::sin(2 * angle)};
    angle += apart;
  }
}

void CameraPicture::OnCreate() {
  texture = std::make_unique<RenderTexture>(int(pixels.x), int(pixels.y));
  camera->target = texture.get();
  image->picture = texture.get();
}

void TweenDemo::OnEnable() {
  Sequence show(this);
  show.Append(MoveX(sequence.Get(), 130, 0.4f).Ease(Ease::OutBack))
      .Append(Turn(sequence.Get(), -360, 0.4f))
      .Join(Scale(sequence.Get(), 1.5f, 0.2f).Loops(2, Loop::BackAndForth))
      .Append(MoveX(sequence.Get(), -130, 0.4f).Ease(Ease::InOutCubic))
      .Wait(0.3f);
  Add(show);
  Add(Along(path.Get(), {{-65, 24}, {0, 0}, {65, -24}, {130, 0}, {65, 24}, {0, 0}, {-65, -24}, {-130, 0}}, 3, true)
          .Ease(Ease::Linear));
  Add(Sequence(this).Append(Shake(shaken.Get(), 0.7f, {12, 12}, 20)).Wait(0.8f));
  Add(Sequence(this).Append(PunchScale(punched.Get(), {0.35f, 0.35f}, 0.6f, 3)).Wait(0.6f));
  Add(Turn(turned.Get(), 360, 4).Ease(Ease::Linear));
  std::string words = typed->text;
  typed->text.clear();
  Add(Sequence(this)
          .Append(Tween::Over(this, 1.8f, [this, words](float t, int) { typed->text = TypedOver("", words, t); }))
          .Wait(1.2f));
}

void TweenDemo::OnDisable() {
  for (auto& tween : running) tween.Complete();
  for (auto& tween : running) tween.Kill();
  running.clear();
}

SCENE_NAMES(GalleryPage, counter, Show, Hide, Count)
SCENE_NAMES(NumberLabel, label, unit, Set)
SCENE_NAMES(EaseCurve, ease)
SCENE_NAMES(EaseTable, card)
SCENE_NAMES(ImageFills, images, Set)
SCENE_NAMES(FigureOfEight, nodes)
SCENE_NAMES(CameraPicture, camera, image, pixels)
SCENE_NAMES(TweenDemo, sequence, path, shaken, punched, turned, typed)
