#include "game/characters/char_animation_controller.h"

#include "game/battle_model/model/model_events.h"
#include "game/characters/char_audio_controller.h"
#include "game/characters/char_name_id_converter.h"
#include "game/characters/character_bundle.h"
#include "game/characters/character_data.h"

using Move = CharacterAnimationName;

// ---- Loading

void CharAnimationController::RetrieveCharacterBundle(CharacterNameID character) {
  charID = character;
  bundle = Get<CharacterBundle>(CharacterBundle::PathOf(character));
  currentAnimation = nullptr;
}

Routine CharAnimationController::LoadAnimations_Gameplay() {
  animationsLoaded = false;
  co_await NextFrame{};
  animationsLoaded = true;  // a character without pictures fights all the same, unseen
  currentAnimation = nullptr;
  SetSideOfScreen(rightSideOfScreen);
  PlayAnimation(Move::IDLE, false);
}

const AnimationData* CharAnimationController::GetAnimation(Move animName) const {
  return bundle ? bundle->FindAnimation(NameOf(animName)) : nullptr;
}

static float Speed(const AnimationData& animation) {
  return std::max(animation.speed, AnimationData::MIN_ANIMATION_SPEED);
}

float CharAnimationController::GetAnimationDuration(Move anim) const {
  float sum = 0;
  if (auto animation = GetAnimation(anim))
    for (auto& frame : animation->bodyFrameData) sum += frame.duration / animation->speed;
  return sum;
}

int CharAnimationController::GetAnimationPriorityValue(Move anim) {
  static constexpr std::array<int, characterAnimationCount> PRIORITIES = {8,  4,  6, 8,  4,  6,  15, 16, 1,
                                                                          15, 16, 2, 11, 10, 12, 15, 16};
  const size_t index = size_t(anim);
  return index < PRIORITIES.size() ? PRIORITIES[index] : 0;
}

// ---- Asking for a movement

// Related movements stand in for those that a character doesn't have.
const AnimationData* CharAnimationController::Choose(Move& name) const {
  static const std::map<Move, std::vector<Move>> INSTEAD = {
      {Move::ATTACK_CHARGE_LEAD, {Move::ATTACK_CHARGE}},
      {Move::DEFENCE_CHARGE_LEAD, {Move::DEFENCE_CHARGE, Move::DEFENCE}},
      {Move::DRAW_LEAD, {Move::DRAW}},
      {Move::LOSE_LEAD, {Move::LOSE}},
      {Move::WIN_LEAD, {Move::WIN}},
      {Move::POST_RECEIVE_DAMAGE, {Move::IDLE}},
      {Move::RECEIVE_DAMAGE_LOSE, {Move::LOSE_LEAD, Move::LOSE}},
  };
  if (auto own = GetAnimation(name)) return own;
  if (auto others = INSTEAD.find(name); others != INSTEAD.end())
    for (Move other : others->second)
      if (auto found = GetAnimation(other)) return name = other, found;
  return nullptr;
}

void CharAnimationController::PlayAnimation(Move newAnimName, bool forceOverride) {
  if (!animationsLoaded) return;
  const bool follows = currentAnimationName == Move::ATTACK && newAnimName == Move::POST_ATTACK;
  if (currentAnimation && !forceOverride && !follows &&
      GetAnimationPriorityValue(newAnimName) <= GetAnimationPriorityValue(currentAnimationName))
    return;
  auto chosen = Choose(newAnimName);
  if (!chosen) return;
  currentAnimation = chosen;
  currentAnimationName = newAnimName;
  pause = false;
  currentBodyTime = 0;
  ShowBody(0);
  node->GetOrAdd<CharAudioController>()->Play(*bundle, newAnimName, rozazOr);
}

void CharAnimationController::OnEnable() {
  Model::Model_Events::Instance().OnGameResult.Add(this, &CharAnimationController::OnGameResult);
}
void CharAnimationController::OnDisable() {
  Model::Model_Events::Instance().OnGameResult.Remove(this, &CharAnimationController::OnGameResult);
}

void CharAnimationController::OnGameResult(Model::GameResult, bool) {  // whoever still winds up lets it be
  if (currentAnimationName != Move::ATTACK_CHARGE_LEAD && currentAnimationName != Move::ATTACK_CHARGE) return;
  auto idle = GetAnimation(Move::IDLE);
  if (!idle) return;
  currentAnimation = idle;
  currentAnimationName = Move::IDLE;
  currentAnimationIndex = std::min(currentAnimationIndex, idle->bodyFrameData.size() - 1);
}

// ---- Pictures

void CharAnimationController::Place(Sprite& layer) const {
  auto data = CharacterDataManager::Get(charID);
  if (!data || !layer.picture) return;
  Vec2 offset = data->animationOffset / layer.picture->pixelsPerUnit;
  layer.node->position = rightSideOfScreen ? offset : Vec2{-offset.x, offset.y};
  layer.node->scale = {data->scale, data->scale};
}

void CharAnimationController::ShowBody(size_t frame) {
  auto& shown = currentAnimation->bodyFrameData[frame];
  currentAnimationIndex = frame;
  currentBodyTime += shown.duration / Speed(*currentAnimation);  // lateness is carried on
  image_Body->picture = shown.sprite;
  Place(*image_Body);
  TriggerEffects();
}

void CharAnimationController::ShowEffect(size_t frame) {
  auto& shown = currentAnimation->fxFrameData[frame];
  currentAnimationIndex_FX = frame;
  currentFXTime += shown.duration / Speed(*currentAnimation);
  image_FX->picture = shown.sprite;
}

void CharAnimationController::TriggerEffects() {
  auto& effects = currentAnimation->fxFrameData;
  if (effects.empty()) {
    image_FX->picture = nullptr;
    hasFX = false;
  } else if (int(currentAnimationIndex) == effects[0].baseFrameIndex) {
    hasFX = true;
    currentFXTime = 0;
    ShowEffect(0);
    Place(*image_FX);
  }
}

void CharAnimationController::OnFrame() {
  if (!currentAnimation) return;
  if (pause) {
    if (!currentAnimation->holdLastFX) image_FX->picture = nullptr;
    return;
  }
  if (hasFX) AdvanceEffects();
  AdvanceBody();
}

void CharAnimationController::AdvanceEffects() {
  if (currentFXTime > 0) currentFXTime -= now.delta;
  else if (currentAnimationIndex_FX + 1 < currentAnimation->fxFrameData.size())
    ShowEffect(currentAnimationIndex_FX + 1);
  else if (!currentAnimation->holdLastFX) image_FX->picture = nullptr;
}

void CharAnimationController::AdvanceBody() {
  if (currentBodyTime > 0) currentBodyTime -= now.delta;
  else if (currentAnimationIndex + 1 < currentAnimation->bodyFrameData.size()) ShowBody(currentAnimationIndex + 1);
  else End();
}

void CharAnimationController::End() {
  if (rozazOr && currentAnimationName == Move::ATTACK) return PlayAnimation(Move::IDLE, true);
  if (currentAnimation->frameEndType == CharacterAnimationFrameEnd::LOOP) return ShowBody(0);
  switch (currentAnimationName) {
    case Move::ATTACK: attackAnimEnded = pause = true; break;
    case Move::RECEIVE_DAMAGE: receiveDamageAnimEnded = pause = true; break;
    case Move::ATTACK_CHARGE_LEAD: PlayAnimation(Move::ATTACK_CHARGE, false); break;
    case Move::ATTACK_CHARGE: PlayAnimation(Move::ATTACK, false); break;
    case Move::DEFENCE_CHARGE_LEAD: PlayAnimation(Move::DEFENCE_CHARGE, false); break;
    case Move::DEFENCE_CHARGE: PlayAnimation(Move::DEFENCE, false); break;
    case Move::DRAW_LEAD: PlayAnimation(Move::DRAW, false); break;
    case Move::LOSE_LEAD: PlayAnimation(Move::LOSE, false); break;
    case Move::WIN_LEAD: PlayAnimation(Move::WIN, false); break;
    case Move::RECEIVE_DAMAGE_LOSE: PlayAnimation(Move::LOSE_LEAD, false); break;
    case Move::DRAW:
    case Move::LOSE:
    case Move::WIN: break;  // held
    default: PlayAnimation(Move::IDLE, true);
  }
}

// ---- How it stands

void CharAnimationController::SetSideOfScreen(bool rightSide) {
  rightSideOfScreen = rightSide;
  image_Body->flipX = image_FX->flipX = !rightSide;
}

void CharAnimationController::SetSortingLayer(int order) {
  if (autoSetLayer) image_Body->order = image_FX->order = order;
}

void CharAnimationController::SetLosePoseInked() {
  if (bundle) image_Body->picture = bundle->FindPicture(CharNameIDConverter::ToString(charID) + "_Pose_Lose_Inked");
  pause = true;
}

void CharAnimationController::Clear() { image_Body->picture = image_FX->picture = nullptr; }

SCENE_NAMES(CharAnimationController, image_Body, image_FX, rightSideOfScreen, autoSetLayer)
