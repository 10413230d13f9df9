#include "game/characters/char_animation_controller.h"

#include <array>

#include "game/characters/char_name_id_converter.h"
#include "game/characters/character_bundle.h"

using Move = CharacterAnimationName;

static constexpr std::array<int, characterAnimationCount> PRIORITIES = {8,  4,  6, 8,  4,  6,  15, 16, 1,
                                                                        15, 16, 2, 11, 10, 12, 15, 16};

static CharacterBundle* BundleOf(CharacterNameID id) {
  std::string name = CharNameIDConverter::ToString(id);
  for (char& c : name) c = char(std::tolower(c));
  return Get<CharacterBundle>("characters/" + name);
}

void CharAnimationController::RetrieveCharacterBundle(CharacterNameID character) {
  charID = character;
  animationsLoaded = false;
}

Routine CharAnimationController::LoadAnimations_Gameplay() {
  co_await NextFrame{};
  if (auto bundle = BundleOf(charID)) {
    auto idle = bundle->FindAnimation("IDLE");
    image_Body->picture = idle ? idle->bodyFrameData[0].sprite.Get() : nullptr;
  }
  animationsLoaded = true;
  currentAnimationName = Move::IDLE;
}

void CharAnimationController::PlayAnimation(Move name, bool forceOverride) {
  const Move now = currentAnimationName;
  if (!animationsLoaded) return;
  if (!forceOverride && PRIORITIES[size_t(name)] <= PRIORITIES[size_t(now)] &&
      !(now == Move::ATTACK && name == Move::POST_ATTACK))
    return;
  currentAnimationName = name;
  pause = false;
  timeLeft = 0.4f;
}

const AnimationData* CharAnimationController::GetAnimation(Move name) const {
  auto bundle = BundleOf(charID);
  return bundle ? bundle->FindAnimation(NameOf(name)) : nullptr;
}

void CharAnimationController::SetSortingLayer(int order) {
  if (autoSetLayer) image_Body->order = image_FX->order = order;
}

void CharAnimationController::SetLosePoseInked() { pause = true; }

void CharAnimationController::OnFrame() {
  if (pause || !animationsLoaded || currentAnimationName == Move::IDLE || (timeLeft -= now.delta) > 0) return;
  switch (currentAnimationName) {
    case Move::ATTACK:
      if (rozazOr) return PlayAnimation(Move::IDLE, true);
      attackAnimEnded = pause = true;
      break;
    case Move::RECEIVE_DAMAGE: receiveDamageAnimEnded = pause = true; break;
    case Move::ATTACK_CHARGE_LEAD: return PlayAnimation(Move::ATTACK_CHARGE, true);
    case Move::ATTACK_CHARGE:
    case Move::DRAW:
    case Move::LOSE:
    case Move::WIN: break;
    case Move::WIN_LEAD: return PlayAnimation(Move::WIN, true);
    case Move::LOSE_LEAD: return PlayAnimation(Move::LOSE, true);
    case Move::DRAW_LEAD: return PlayAnimation(Move::DRAW, true);
    default: PlayAnimation(Move::IDLE, true);
  }
}

SCENE_NAMES(CharAnimationController, image_Body, image_FX, rightSideOfScreen, autoSetLayer)
