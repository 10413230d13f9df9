#include "game/battle_model/view/view_camera.h"

#include "engine/core/random.h"
#include "engine/motion/moves.h"
#include "engine/ui/canvas.h"
#include "game/battle_model/model/battle_enhancer.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/view/view_core.h"
#include "game/battle_model/view/view_objects.h"

using Model::RevengeSuperEventState;

// ---- The screen's shape

View_AspectRatioManager::AspectRatio View_AspectRatioManager::BestFit(const std::vector<AspectRatio>& table,
                                                                      Vec2 screen) {
  const float aspect = std::max(screen.x, 1.0f) / std::max(screen.y, 1.0f);
  for (size_t i = 0; i < table.size(); i++) {
    if (aspect >= table[i].Aspect()) return table[i];
    if (i + 1 == table.size() || aspect <= table[i + 1].Aspect()) continue;
    const AspectRatio &wide = table[i], &narrow = table[i + 1];
    const float t = (aspect - wide.Aspect()) / (narrow.Aspect() - wide.Aspect());
    return {screen.x, screen.y, std::lerp(wide.OrthographicSize, narrow.OrthographicSize, t),
            std::lerp(wide.BattleGridSpacing, narrow.BattleGridSpacing, t),
            std::lerp(wide.IconScaler_Size, narrow.IconScaler_Size, t)};
  }
  AspectRatio narrowest = table.back();  // on narrower screens, the battle is as wide as on this one
  narrowest.OrthographicSize *= narrowest.Aspect() / aspect;
  return narrowest;
}

void View_AspectRatioManager::RefreshAspectRatios() {
  const AspectRatio fit = BestFit(AspectRatios, screenSize);
  if (lastAspectRatio && lastAspectRatio->BattleGridSpacing == fit.BattleGridSpacing &&
      lastAspectRatio->OrthographicSize == fit.OrthographicSize)
    return;
  lastAspectRatio = fit;
  auto& view = *View_Core::Instance();
  Camera::Main()->size = fit.OrthographicSize;
  for (auto& side : {view.LeftPlayer, view.RightPlayer})
    side->node->position = {side->LeftSide ? -fit.BattleGridSpacing : fit.BattleGridSpacing, 0};
  view.ArrangeBoards();
}

// Keeps each base below its fighter: the bases are on a canvas, which doesn't move with the camera.
void View_AspectRatioManager::OnLateFrame() {
  auto& view = *View_Core::Instance();
  const float size = lastAspectRatio->IconScaler_Size * lastAspectRatio->OrthographicSize / Camera::Main()->size;
  for (auto& side : {view.LeftPlayer, view.RightPlayer}) {
    Node* bases = side->ActiveBase->node->Parent();
    bases->scale = {size, size};
    bases->rect->position = view.canvas_CharacterBase->FromWorld(side->CenterPoint->WorldPosition());
  }
}

// ---- Shaking

void View_CameraShake::CameraShake_Set(float intensity, float time) {
  shakeIntensity = shakeIntensityScaler * intensity;
  shakeTime = time;
  shakeActive = true;
}

void View_CameraShake::OnFixedStep() {
  if (!shakeActive) return;
  shakeTime -= now.delta;
  shakeActive = shakeTime > 0;
  const float angle = Random(0.0f, float(2 * M_PI)), far = shakeIntensity * Random(0.0f, 1.0f);
  Camera::Main()->shake = shakeActive ? Vec2{std::cos(angle), std::sin(angle)} * far : Vec2{};
}

// ---- Zooming in on a super

void View_CameraSuperShotZoom::OnEnable() {
  camera = node->Get<Camera>();
  originPos = node->position;
  auto& events = Model::Model_Events::Instance();
  Listen(events.OnRevengeSuper, &View_CameraSuperShotZoom::OnRevengeSuper);
  Listen(events.OnGameResult, &View_CameraSuperShotZoom::OnGameResult);
}

// The camera's size without zoom. Its current size may come from another super that is still zooming.
static float RestingSize() { return FindFirst<View_AspectRatioManager>()->CameraSize(); }

void View_CameraSuperShotZoom::OnRevengeSuper(Model::Player id, Model::BubbleTypes, RevengeSuperEventState state) {
  if (state == RevengeSuperEventState::Fired) ZoomOut();
  if (state != RevengeSuperEventState::Animating) return;
  auto side = View_Objects::Of(id);
  PlayAnim(side->CenterPoint->WorldPosition(), side->LeftSide ? -offsetX : offsetX,
           RestingSize() + zoomOrthographicSize, inDuration, inEase);
}

void View_CameraSuperShotZoom::ZoomOnFallen(Vec2 place) {
  // The camera doesn't move all the way to the loser (SHARE is below 1), so that the winner stays visible.
  static constexpr float SHARE = 0.8f, SECONDS = 0.18f;
  PlayAnim(place * SHARE, 0, RestingSize() + zoomOrthographicSize * SHARE, SECONDS, Ease::OutCubic);
}

void View_CameraSuperShotZoom::CloseInOnBoth() {
  static constexpr float SHARE = 0.75f, SECONDS = 3.5f;
  PlayAnim(originPos, 0, RestingSize() + zoomOrthographicSize * SHARE, SECONDS, Ease::OutCubic);
}

void View_CameraSuperShotZoom::ZoomOut() { PlayAnim(originPos, 0, RestingSize(), outDuration, outEase); }

void View_CameraSuperShotZoom::PlayAnim(Vec2 pos, float offsetPosX, float orthographicSize, float duration, Ease ease) {
  anim.Kill();
  anim = Sequence(this);
  anim.Append(Move(node, pos, duration).Ease(ease));
  anim.Join(Change(camera.Get(), &Camera::size, orthographicSize, duration).Ease(ease));
  if (offsetPosX != 0) anim.Append(MoveX(node, pos.x + offsetPosX, offsetXDuration).Ease(Ease::Linear));
}

SCENE_NAMES(View_AspectRatioManager, AspectRatios)
SCENE_NAMES(View_CameraShake)
SCENE_NAMES(View_CameraSuperShotZoom, inDuration, outDuration, inEase, outEase, zoomOrthographicSize, offsetX,
            offsetXDuration)
