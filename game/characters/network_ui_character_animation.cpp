#include "game/characters/network_ui_character_animation.h"

#include "engine/core/random.h"
#include "engine/motion/moves.h"

void NetworkUICharacterAnimationDB::Randomize() {
  random = Random(0, int(m_CharacterAnimationDataDB.size()) - 1);
  if (random % 2 == 1) random++;
}

NetworkUICharacterAnimationDB::Drawing* NetworkUICharacterAnimationDB::At(int index) const {
  return size_t(index) < m_CharacterAnimationDataDB.size() ? m_CharacterAnimationDataDB[size_t(index)].Get() : nullptr;
}

NetworkUICharacterAnimationDB::Drawing* NetworkUICharacterAnimationDB::RandomOf(
    const std::vector<Ref<Drawing>>& drawings) {
  return drawings.empty() ? nullptr : OneOf(drawings).Get();
}

void NetworkUICharacterAnimation::OnCreate() {
  if (!m_Database) m_Database = FindFirst<NetworkUICharacterAnimationDB>(true);
  if (!m_Database) return Destroy(node);
  Initialize();
}

void NetworkUICharacterAnimation::Initialize() {
  if (!m_Database) return;
  m_AnimationSequence.Kill();
  KillHoverAnimations();
  PickDrawings();
  SetUp(m_Character1, m_Character1Data.Get());
  SetUp(m_Character2, m_Character2Data.Get());
}

void NetworkUICharacterAnimation::PickDrawings() {
  switch (m_DatabaseType) {
    case NetworkUICharacterAnimationDB::MainMenu:
      m_Database->Randomize();
      m_Character1Data = m_Database->GetCurrentPairLeft();
      m_Character2Data = m_Database->GetCurrentPairRight();
      break;
    case NetworkUICharacterAnimationDB::Match: m_Character1Data = m_Database->GetRandomMatchCharacter(); break;
    case NetworkUICharacterAnimationDB::Leaderboards:
      m_Character1Data = m_Database->GetRandomLeaderboardCharacter();
      break;
    case NetworkUICharacterAnimationDB::Profile: m_Character1Data = m_Database->GetRandomProfileCharacter(); break;
  }
}

void NetworkUICharacterAnimation::SetUp(CharacterAnimationData& slot, const Drawing* drawing) const {
  if (slot.IsNull() || !drawing) return;
  slot.Image->picture = drawing->Sprite;
  slot.Image->touchable = false;
  if (useDatabasePosition) {
    slot.m_InitialLocation = drawing->InitialLocation;
    slot.m_MiddleLocation = drawing->MiddleLocation;
    slot.m_FinalLocation = drawing->FinalLocation;
  }
  slot.SetPosition(slot.m_InitialLocation);
  slot.Transform()->scale = drawing->GetScale();
}

void NetworkUICharacterAnimation::ShowCharacters(bool on) {
  for (auto slot : {&m_Character1, &m_Character2})
    if (auto character = slot->Transform()) character->SetActive(on);
}

void NetworkUICharacterAnimation::Animate(std::function<void()> onComplate) {
  m_AnimationSequence.Kill();
  KillHoverAnimations();
  m_AnimationSequence = Sequence(this);
  m_AnimationSequence.RealTime();
  m_AnimationSequence.Wait(0.2f);
  float together = m_AnimationSequence.Length();
  for (auto flight : {FlyIn(m_Character1, xC1, yC1), FlyIn(m_Character2, xC2, yC2)})
    if (flight) m_AnimationSequence.Insert(together, flight);
  m_AnimationSequence.Then([this, onComplate = std::move(onComplate)] {
    if (onComplate) onComplate();
    if (m_HoverOnAnimationEnd) StartHovering();
  });
}

Tween NetworkUICharacterAnimation::FlyIn(const CharacterAnimationData& slot, float& endX, float& endY) {
  if (slot.IsNull()) return {};
  slot.SetPosition(slot.m_InitialLocation);
  auto way = useCustomPath ? GetCustomPath() : slot.FinalPath();
  if (way.empty()) return {};
  endX = way.back().x, endY = way.back().y;
  return Along(slot.Transform(), way, m_Duration, true).Ease(m_Ease);
}

std::vector<Vec2> NetworkUICharacterAnimation::GetCustomPath() {
  if (!useCustomPath) return {{}, {}};
  std::erase_if(customPath, [](auto& point) { return !point; });
  std::vector<Vec2> way;
  for (auto& point : customPath) way.push_back(point->Local().origin);
  return way;
}

void NetworkUICharacterAnimation::StartHovering() {
  if (!m_Character1.IsNull()) m_Character1.SetPosition({xC1, yC1}), HoverC1x(), HoverC1y();
  if (!m_Character2.IsNull()) m_Character2.SetPosition({xC2, yC2}), HoverC2x(), HoverC2y();
}

void NetworkUICharacterAnimation::KillHoverAnimations() {
  for (auto tween : {&c1xTw, &c1yTw, &c2xTw, &c2yTw}) tween->Kill();
}

// Moves a character along one axis to a random side of the centre, then repeats. Each axis has its own random moves, so
// that two characters don't move in step.
Tween NetworkUICharacterAnimation::Hover(const CharacterAnimationData& slot, float Vec2::* axis, float centre,
                                         void (NetworkUICharacterAnimation::*again)()) {
  float to = centre + (Chance(0.5f) ? hoverOffsetInPixels : -hoverOffsetInPixels);
  auto move = axis == &Vec2::x ? MoveX : MoveY;
  return move(slot.Transform(), to, hoverLength).Ease(hoverEase).Done(this, [this, again] { (this->*again)(); });
}

void NetworkUICharacterAnimation::HoverC1x() {
  c1xTw.Kill();
  c1xTw = Hover(m_Character1, &Vec2::x, xC1, &NetworkUICharacterAnimation::HoverC1x);
}
void NetworkUICharacterAnimation::HoverC1y() {
  c1yTw.Kill();
  c1yTw = Hover(m_Character1, &Vec2::y, yC1, &NetworkUICharacterAnimation::HoverC1y);
}
void NetworkUICharacterAnimation::HoverC2x() {
  c2xTw.Kill();
  c2xTw = Hover(m_Character2, &Vec2::x, xC2, &NetworkUICharacterAnimation::HoverC2x);
}
void NetworkUICharacterAnimation::HoverC2y() {
  c2yTw.Kill();
  c2yTw = Hover(m_Character2, &Vec2::y, yC2, &NetworkUICharacterAnimation::HoverC2y);
}

SCENE_NAMES(NetworkUICharacterAnimationDB, m_CharacterAnimationDataDB, m_CharacterAnimationDataMatchDB,
            m_CharacterAnimationDataLeaderboardsDB, m_CharacterAnimationDataProfileEditDB)
SCENE_NAMES(NetworkUICharacterAnimation, useDatabasePosition, m_Database, m_DatabaseType, m_Character1Data,
            m_Character1, m_Character2Data, m_Character2, m_HoverOnAnimationEnd, useCustomPath, customPath, m_Ease,
            m_Duration, hoverLength, hoverEase, hoverOffsetInPixels, Initialize, KillHoverAnimations)
SCENE_NAMES(InkBrushArtAnimationPlayer, characterAnimController, PlayAnimation)
