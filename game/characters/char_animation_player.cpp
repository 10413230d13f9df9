#include "game/characters/char_animation_player.h"

using Move = CharacterAnimationName;

// ---- Loading

void CharAnimationPlayer::OnCreate() { audioController = node->GetOrAdd<CharAudioController>(); }

void CharAnimationPlayer::RetrieveCharacterBundle(CharacterNameID charNameID) {
  charID = charNameID;
  animationsLoaded = false;
  assetLoader = node->GetOrAdd<CharacterAssetLoader>();
  assetLoader->StopAll();
  assetLoader->Start(assetLoader->RetrieveBundle(charID));
}

Routine CharAnimationPlayer::LoadAnimations_Gameplay() {
  animationsLoaded = false;
  if (!assetLoader) co_return;
  while (!assetLoader->ready) co_await NextFrame{};
  charAllAnims = assetLoader->LoadAnimations_All();
  BeginPlaying();
  audioController->Start(audioController->LoadAudio_Gameplay(assetLoader));
}

Routine CharAnimationPlayer::LoadAnimations_CharacterSelect() {
  animationsLoaded = false;
  if (!assetLoader) co_return;
  while (!assetLoader->ready) co_await NextFrame{};
  charAllAnims = {};
  for (Move move : {Move::WIN_LEAD, Move::WIN}) charAllAnims[size_t(move)] = assetLoader->LoadAnimation(move);
  charAllAnims[size_t(Move::IDLE)] = assetLoader->LoadAnimation_AtEase();
  BeginPlaying();
  audioController->Start(audioController->LoadAudio_CharacterSelect(assetLoader));
}

void CharAnimationPlayer::BeginPlaying() {
  if (auto idle = GetAnimation(Move::IDLE)) FitTo(*idle->bodyFrameData[0].sprite);
  currentAnimation = nullptr;
  animationsLoaded = true;  // a character without pictures fights all the same, unseen
  SetSideOfScreen(rightSideOfScreen);
  PlayAnimation(Move::IDLE, true);
}

const AnimationData* CharAnimationPlayer::GetAnimation(Move animName) const {
  return size_t(animName) < charAllAnims.size() ? charAllAnims[size_t(animName)] : nullptr;
}

static float Speed(const AnimationData& animation) {
  return std::max(animation.speed, AnimationData::MIN_ANIMATION_SPEED);
}

float CharAnimationPlayer::GetAnimationDuration(Move anim) const {
  float sum = 0;
  if (auto animation = GetAnimation(anim))
    for (auto& frame : animation->bodyFrameData) sum += frame.duration / animation->speed;
  return sum;
}

int CharAnimationPlayer::GetAnimationPriorityValue(Move anim) const {
  static constexpr std::array<int, characterAnimationCount> PRIORITIES = {8,  4,  6, 8,  4,  6,  15, 16, 1,
                                                                          15, 16, 2, 11, 10, 12, 15, 16};
  const size_t index = size_t(anim);
  return index < PRIORITIES.size() ? PRIORITIES[index] : 0;
}

// ---- Asking for a movement

bool CharAnimationPlayer::Admits(Move next) const {
  return GetAnimationPriorityValue(next) > GetAnimationPriorityValue(currentAnimationName);
}

// Related movements stand in for those that a character doesn't have.
const AnimationData* CharAnimationPlayer::Choose(Move& name) const {
  static const std::map<Move, std::vector<Move>> INSTEAD = {
      {Move::ATTACK_CHARGE_LEAD, {Move::ATTACK_CHARGE}},
      {Move::DEFENCE_CHARGE_LEAD, {Move::DEFENCE_CHARGE, Move::DEFENCE}},
      {Move::DRAW_LEAD, {Move::DRAW}},
      {Move::LOSE_LEAD, {Move::LOSE}},
      {Move::WIN_LEAD, {Move::WIN}},
      {Move::POST_RECEIVE_DAMAGE, {Move::IDLE}},
      {Move::RECEIVE_DAMAGE_LOSE, {Move::LOSE_LEAD, Move::LOSE}},
  };
  if (size_t(name) >= characterAnimationCount) return GetAnimation(Move::IDLE);
  if (auto own = GetAnimation(name)) return own;
  if (auto others = INSTEAD.find(name); others != INSTEAD.end())
    for (Move other : others->second)
      if (auto found = GetAnimation(other)) return name = other, found;
  return nullptr;
}

void CharAnimationPlayer::PlayAnimation(Move newAnimName, bool forceOverride) {
  if (!animationsLoaded || (currentAnimation && !forceOverride && !Admits(newAnimName))) return;
  auto chosen = Choose(newAnimName);
  if (!chosen) return;
  EndEffects();  // they belong to the movement before
  currentAnimation = chosen;
  currentAnimationName = newAnimName;
  if (FreezesByItself()) pause = false;
  currentBodyTime = 0;
  ShowBody(0);
  LayOut();
  audioController->Play(newAnimName, rozazOr);
}

// ---- Playing it

void CharAnimationPlayer::ShowBody(size_t frame) {
  auto& shown = currentAnimation->bodyFrameData[frame];
  currentAnimationIndex = frame;
  currentBodyTime += shown.duration / Speed(*currentAnimation);  // lateness is carried on
  Show(Layer::Body, shown.sprite.Get());
  TriggerEffects();
}

void CharAnimationPlayer::ShowEffect(size_t frame) {
  auto& shown = currentAnimation->fxFrameData[frame];
  currentAnimationIndex_FX = frame;
  currentFXTime += shown.duration / Speed(*currentAnimation);
  Show(Layer::FX, shown.sprite.Get());
}

void CharAnimationPlayer::TriggerEffects() {
  auto& effects = currentAnimation->fxFrameData;
  if (effects.empty() || int(currentAnimationIndex) != effects[0].baseFrameIndex) return;
  hasFX = true;
  currentFXTime = 0;
  ShowEffect(0);
  LayOut();
}

void CharAnimationPlayer::EndEffects() {
  hasFX = false;
  Show(Layer::FX, nullptr);
}

void CharAnimationPlayer::OnFrame() {
  if (!currentAnimation) return;
  if (pause) {
    if (!KeepsLastEffect()) Show(Layer::FX, nullptr);
    return;
  }
  if (hasFX) AdvanceEffects();
  AdvanceBody();
}

void CharAnimationPlayer::AdvanceEffects() {
  if (currentFXTime > 0) currentFXTime -= now.delta;
  else if (currentAnimationIndex_FX + 1 < currentAnimation->fxFrameData.size())
    ShowEffect(currentAnimationIndex_FX + 1);
  else if (!KeepsLastEffect()) EndEffects();
}

void CharAnimationPlayer::AdvanceBody() {
  if (currentBodyTime > 0) currentBodyTime -= now.delta;
  else if (currentAnimationIndex + 1 < currentAnimation->bodyFrameData.size()) ShowBody(currentAnimationIndex + 1);
  else End();
}

void CharAnimationPlayer::End() {
  if (rozazOr && currentAnimationName == Move::ATTACK) return PlayAnimation(Move::IDLE, true);
  if (currentAnimation->frameEndType == CharacterAnimationFrameEnd::LOOP) return ShowBody(0);
  switch (currentAnimationName) {
    case Move::ATTACK:
      attackAnimEnded = true;
      pause |= FreezesByItself();
      break;
    case Move::RECEIVE_DAMAGE:
      receiveDamageAnimEnded = true;
      pause |= FreezesByItself();
      break;
    case Move::ATTACK_CHARGE_LEAD: PlayAnimation(Move::ATTACK_CHARGE, true); break;
    case Move::ATTACK_CHARGE: PlayAnimation(Move::ATTACK, true); break;
    case Move::DEFENCE_CHARGE_LEAD: PlayAnimation(Move::DEFENCE_CHARGE, true); break;
    case Move::DEFENCE_CHARGE: PlayAnimation(Move::DEFENCE, true); break;
    case Move::DRAW_LEAD: PlayAnimation(Move::DRAW, true); break;
    case Move::LOSE_LEAD: PlayAnimation(Move::LOSE, true); break;
    case Move::WIN_LEAD: PlayAnimation(Move::WIN, true); break;
    case Move::RECEIVE_DAMAGE_LOSE:  // without one of its own it stood idle all the while
      PlayAnimation(GetAnimation(currentAnimationName) ? Move::LOSE_LEAD : Move::IDLE, true);
      break;
    case Move::DRAW:
    case Move::LOSE:
    case Move::WIN: break;  // held
    default: PlayAnimation(Move::IDLE, true);
  }
}

// ---- How it stands

void CharAnimationPlayer::SetScale(float x, float y) {
  node->scale = {x, y};
  SetSideOfScreen(rightSideOfScreen);
}

void CharAnimationPlayer::SetLosePoseInked() {
  if (assetLoader) Show(Layer::Body, assetLoader->LoadPose_LoseInked());
}

SCENE_NAMES(CharAnimationPlayer, rightSideOfScreen)
