#include "game/widgets/decorations.h"

#include "engine/core/random.h"
#include "engine/core/write_number.h"
#include "engine/graphics/camera.h"
#include "engine/motion/moves.h"
#include "engine/ui/canvas.h"

static Vec2 SomewhereInSight() { return {Random(-8.66f, 8.66f), Random(-4.98f, 4.94f)}; }

void Generator::OnCreate() {
  for (int i = 0; i < m_NumberOfParticles; i++) {
    Node* copy = m_ParticleTemplate->node->Copy(node);
    copy->position = SomewhereInSight();
    m_PooledParticlesList.push_back(copy->Get<Particles>());
  }
}

Routine Generator::Spawn() {
  while (true) {
    co_await Seconds(Random(m_RandomSpawnRate.x, m_RandomSpawnRate.y));
    Particles* idle = nullptr;
    for (auto& one : m_PooledParticlesList)
      if (!one->Running()) idle = one.Get();
    if (!idle) continue;
    idle->node->position = SomewhereInSight();
    idle->Play();
  }
}

void PDAutoLoop::Loop() {
  auto effect = node->InChildren<Particles>();
  LogDebug(std::string("Emmitter found: ") + (effect ? "True" : "False"));
  if (effect) effect->loops = true;
}

void ParticlesOnCanvas::OnCreate() {
  constexpr int unseen = -1;  // a layer that no camera draws, since the canvas draws these particles
  particles = node->Get<Particles>();
  particles->layer = unseen;
}

void ParticlesOnCanvas::Draw(Painter& painter, const Placement&, const Box&, float) { particles->Draw(painter); }

void ReactivateFXOnLoad::MoveTo(Vec2 place) {
  for (auto& effect : {postEffect, preEffect}) PlaceOf(effect.Get()) = place;
}

void ReactivateFXOnLoad::OnStart() {
  MoveTo({0, 5000});
  LogDebug("Running particles");
  for (auto& effect : {postEffect, preEffect}) effect->InChildren<Particles>()->Play();
}

void autodel::OnStart() {
  node->Get<Particles>()->order = 4;
  Call(&autodel::destroythis, 4);
}

// ---- Wallpaper

Node* Movingwallpaper::NewTile(float x, size_t row) {
  Node* copy = templateImage->node->Copy(node);
  copy->scale = {1, 1};
  copy->rect->position = {x - std::floor(screen.x / 2), tile.y * float(row) - std::floor(screen.y / 2)};
  copy->Get<Group>()->opacity = 0.3f;
  return copy;
}

void Movingwallpaper::OnStart() {
  tile = templateImage->node->LocalBox().Size();
  screen = CanvasOf(node)->Size();
  for (size_t row = 0; tile.y * float(row) < screen.y; row++) {
    auto& tiles = imagesList.emplace_back();
    for (float x = -tile.x; x < screen.x || tiles.empty(); x += tile.x) tiles.push_back(NewTile(x, row));
  }
}

void Movingwallpaper::OnFixedStep() {
  for (size_t row = 0; row < imagesList.size(); row++) {
    auto& tiles = imagesList[row];
    for (auto& one : tiles) one->rect->position.x += speed * now.delta;
    float first = tiles.front()->rect->position.x + std::floor(screen.x / 2);
    if (first < 0) continue;
    Destroy(tiles.back().Get());
    tiles.pop_back();
    tiles.insert(tiles.begin(), NewTile(first - tile.x, row));  // directly beside the first tile, without a gap
  }
}

// ---- Points

Routine MovingAwardText::Animate() {
  int each = std::abs(amount), count = each ? WithoutCommas(start->text) / each : 0;
  for (int i = 0; i < count; i++) {
    auto copy = text->node->Copy(parent.Get(), false)->Get<Label>();
    copy->text = (amount > 0 ? "+" : "-") + WithCommas(each);
    if (amount < 0) copy->TakeStyle("Loss");
    copy->node->scale = {1, 1};
    copy->node->rect->position = LearpPoints.at(0)->rect->position;
    copy->node->SetActive(true);
    start->text = WithCommas(WithoutCommas(start->text) - each);
    FlyOne(copy);
    co_await Seconds(gapBetweenText);
  }
}

void MovingAwardText::Fly(int points) {
  amount = points;
  start->text = end->text = "+" + WithCommas(std::abs(points));
  StartAnim();
}

void MovingAwardText::FlyOne(Label* copy) {
  Sequence flight(copy);
  flight.Append(Move(copy->node, LearpPoints.at(1)->rect->position, AnimationTime))
      .Then(IfHere([this] { end->text = WithCommas(WithoutCommas(end->text) + amount); }))
      .Append(Fade(copy->node->Get<Group>(), 0, 0.5f))
      .Then([copy] { Destroy(copy->node); });
}

// ---- Lists and touches

void SmartAnimatedArrows::OnEnable() {
  Listen(m_scrollRect->moved, &SmartAnimatedArrows::Check);
  Check({0, 1});
}

void SmartAnimatedArrows::Check(Vec2 position) {
  bool isLong = int(m_scrollRect->Content()->Children().size()) > maxItemsCount;
  m_downArrow->SetActive(isLong && position.y > m_LowerLimit);
  m_upArrow->SetActive(isLong && position.y < m_upperLimit);
}

void ObjectsHideWithClick::OnFrame() {
  if (!input->AnythingPressed()) return;
  for (auto& one : m_toBeDisabled) one->SetActive(false);
}

void OnMouseOverPurchaseBubble::OnEnable() {
  Listen(node->Get<Control>()->entered, &OnMouseOverPurchaseBubble::Enter);
  Listen(node->Get<Control>()->left, &OnMouseOverPurchaseBubble::Leave);
}

void OnMouseOverPurchaseBubble::Enter() {
  auto canvas = CanvasOf(node);
  purchaseBubble->node->SetActive(true);
  purchaseBubble->node->SetWorldPosition(canvas->node->World() * canvas->FromPixels(input->pointer));
}

void SpeechTip::OnFrame() {
  constexpr float outside = 9, corner = 48;
  if (!speaker) return;
  const Node* bubble = node->Parent();
  const Box box = bubble->LocalBox();
  const Vec2 half = box.Size() / 2;
  const Vec2 way = bubble->World().Inverse() * (speaker->World() * speaker->LocalBox().Middle()) - box.Middle();
  const bool beside = std::abs(way.x) - half.x > std::abs(way.y) - half.y;
  const float side = (beside ? way.x : way.y) < 0 ? -1 : 1;
  auto along = [&](float to, float most) {
    return std::clamp(to, -std::max(most - corner, 0.0f), std::max(most - corner, 0.0f));
  };
  node->rect->anchorMin = node->rect->anchorMax = node->rect->pivot = {0.5f, 0.5f};
  node->rect->position = beside ? Vec2{side * (half.x + outside), along(way.y, half.y)}
                                : Vec2{along(way.x, half.x), side * (half.y + outside)};
  node->angle = beside ? side * 90 : side < 0 ? 0 : 180;
  if (!beside) node->scale.x = (way.x > node->rect->position.x) == (side < 0) ? -1.0f : 1.0f;
}

void Shock_Wave::OnFrame() {
  auto touch = input->First();
  auto camera = Camera::Main();
  if (!touch || !touch->Down() || touch->taken || !camera) return;
  target->Copy(nullptr)->SetWorldPosition(camera->ToWorld(touch->place));
}

SCENE_NAMES(Generator, m_ParticleTemplate, m_NumberOfParticles, m_RandomSpawnRate)
SCENE_NAMES(PDAutoLoop)
SCENE_NAMES(ParticlesOnCanvas)
SCENE_NAMES(ReactivateFXOnLoad, postEffect, preEffect, ResetPosition)
SCENE_NAMES(autodel)
SCENE_NAMES(Movingwallpaper, templateImage, speed)
SCENE_NAMES(MovingAwardText, start, end, amount, gapBetweenText, AnimationTime, LearpPoints, text, parent, StartAnim)
SCENE_NAMES(SmartAnimatedArrows, m_downArrow, m_upArrow, m_scrollRect, m_upperLimit, m_LowerLimit, maxItemsCount)
SCENE_NAMES(ActivenessScrollAnimation, m_image)
SCENE_NAMES(ObjectsHideWithClick, m_toBeDisabled)
SCENE_NAMES(OnMouseOverPurchaseBubble, purchaseBubble)
SCENE_NAMES(SpeechTip, speaker)
SCENE_NAMES(Shock_Wave, target)
