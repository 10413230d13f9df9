#include "game/widgets/screen_shape.h"

#include <algorithm>
#include <utility>

#include "engine/motion/moves.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/player_data/choices.h"

constexpr float tablet = 4 / 3.0f, desktop = 16 / 9.0f, tallPhone = 2.1653333f, cinema = 21 / 9.0f;
constexpr float backdropHeight = 960;  // in canvas units; a 4:3 screen is as high

float ScreenAspect() { return screenSize->x / screenSize->y; }
float ClampedAspect() { return std::clamp(ScreenAspect(), tablet, cinema); }

StandardAspect NearestAspect() {
  const float aspect = ScreenAspect();
  if (aspect >= 2) return {0, "18.5:9"};
  if (aspect >= 1.69f) return {1, "16:9"};
  return aspect >= 1.59f ? StandardAspect{2, "16:10"} : StandardAspect{3, "4:3"};
}

static float Between(float value, float from, float to) { return std::clamp((value - from) / (to - from), 0.0f, 1.0f); }
float FromTabletToWide() { return Between(ScreenAspect(), tablet, desktop); }

void ScreenAspectScaler::OnFrame() {
  if (ScreenAspect() == shape) return;
  shape = ScreenAspect();
  float size = shape < desktop ? Lerp(scaleAt4By3, scaleAt16By9, FromTabletToWide())
                               : Lerp(scaleAt16By9, scaleAtIPhoneX, Between(shape, desktop, tallPhone));
  node->scale = {size, size};
}

void Backdrop::OnFrame() {
  const Canvas* canvas = CanvasOf(node);
  const Vec2 room = canvas ? canvas->Size() : Canvas::least;
  const float grows = std::max({1.0f, room.x / node->LocalBox().Size().x, room.y / backdropHeight});
  node->scale = {grows, grows};
  node->rect->position = place * grows;
}

void Slant::OnFrame() {
  const Canvas* canvas = CanvasOf(node);
  node->angle = canvas ? lean * std::min(1.0f, backdropHeight / canvas->Size().y) : lean;
}

void CanvasScaler::OnEnable() {
  if (ScreenAspect() < 2) return;
  node->rect->position = {0, 8};
  node->scale = {0.88f, 0.88f};
}

bool IsTablet() { return ScreenAspect() < 1.5f; }

void RatioRectTransformAdjuster::OnFrame() {
  if (IsTablet() == fitsTablet) return;
  fitsTablet = !fitsTablet;
  std::swap(node->rect->size, TabletWidthHeight);
  std::swap(node->rect->position, TabletPosition);
}

void RatioRepositionRescale::OnFrame() {
  if (IsTablet() == fitsTablet) return;
  fitsTablet = !fitsTablet;
  std::swap(node->scale, TabletScale);
  std::swap(PlaceOf(node), TabletPosition);
}

void RatioSpriteSwapper::forceSwap() {
  if (ScreenAspect() >= 1.7f) currentImage->picture = Ratio16by9;
  else if (IsTablet()) currentImage->picture = Ratio4by3;
}

void HandFix::OnStart() {
  int side = FlipNegateX();
  if ((isLeftHandOnly && side < 0) || (isRightHandOnly && side > 0)) return Destroy(node);
  if (side > 0) return;
  if (!TextSwap.empty()) node->Get<Label>()->text = TextSwap;
  if (ImageSwap) node->Get<Image>()->picture = ImageSwap;
  if (!FlipThis) return;
  node->scale.x *= -1;
  for (auto& one : Unflip)
    if (one) one->scale.x *= -1;
}

void GameModeButtonTitleAdjuster::OnEnable() {
  MainThreadDispatcher::Invoke(IfHere(&GameModeButtonTitleAdjuster::Adjust), 0.1f);
}

void GameModeButtonTitleAdjuster::Adjust() {
  Vec2 picture = node->Get<Image>()->picture->Size(), room = node->LocalBox().Size();
  float shape = picture.x / picture.y;
  Vec2 fitted = room.x / room.y < shape ? Vec2{room.x, room.x / shape} : Vec2{shape * room.y, room.y};
  auto& title = *node->Child(0)->rect;
  title.size = {0.7f * fitted.x, fitted.y};
  title.position.x = 0.07f * fitted.x * (offsetXToLeft ? -1 : 1);
}

void TweenUpOnStart::OnStart() {
  Move(node, ScreenAspect() >= 1.7f ? WhereToTweenTo : WhereToTweenToTablet, TweenTime).Ease(Ease::OutExpo);
}

SCENE_NAMES(ScreenAspectScaler, scaleAt4By3, scaleAt16By9, scaleAtIPhoneX)
SCENE_NAMES(Backdrop)
SCENE_NAMES(Slant)
SCENE_NAMES(CanvasScaler)
SCENE_NAMES(RatioRectTransformAdjuster, TabletPosition, TabletWidthHeight)
SCENE_NAMES(RatioRepositionRescale, TabletPosition, TabletScale)
SCENE_NAMES(RatioSpriteSwapper, currentImage, Ratio16by9, Ratio4by3, forceSwap)
SCENE_NAMES(HandFix, isLeftHandOnly, isRightHandOnly, TextSwap, ImageSwap, FlipThis, Unflip)
SCENE_NAMES(GameModeButtonTitleAdjuster, offsetXToLeft)
SCENE_NAMES(TweenUpOnStart, WhereToTweenTo, WhereToTweenToTablet, TweenTime)
