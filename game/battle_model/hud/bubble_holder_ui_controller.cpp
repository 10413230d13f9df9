#include "game/battle_model/hud/bubble_holder_ui_controller.h"

#include "engine/core/log.h"
#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "game/battle_model/hud/revenge_animation_controller.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/view/battle_pictures.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/purse.h"

using Model::BubbleTypes;
using Model::Model_Core;
using Model::Player;

static constexpr float HIDDEN = -300;  // height of the hidden clam, relative to its normal place

static int Owned(BubbleTypes type) {
  auto stock = PurseOf(type);
  return stock ? int(*stock) : 0;
}

static std::vector<BubbleTypes> OwnedKinds() {
  std::vector<BubbleTypes> owned;
  for (auto& [name, kind] : NamesOf(BubbleTypes()).all)
    if (Owned(BubbleTypes{kind}) > 0) owned.push_back(BubbleTypes{kind});
  return owned;
}

Model::BubbleTypes& BubbleHolderUIController::Shown() const {
  return m_RevengeCharacterInformation->m_BubbleInfo.BubbleType;
}

void BubbleHolderUIController::OnEnable() {
  auto& events = Model::Model_Events::Instance();
  Listen(events.OnModelStart, &BubbleHolderUIController::OnModelStart);
  Listen(events.OnPlayerSwitch, &BubbleHolderUIController::OnPlayerSwitch);
}

void BubbleHolderUIController::OnStart() {
  for (auto [picture, growth] : {std::pair{m_BubbleSlot, 1.1f}, {m_BubbleSlotGlow, 1.2f}})
    Scale(picture->node, picture->node->scale * growth, 0.2f).Loops(Forever, Loop::BackAndForth);
  Hide(false);
  if (auto model = Model(); model && model->ModelStarted) OnModelStart();
}

bool BubbleHolderUIController::IsAdventure() const {
  auto model = Model();
  return model && model->Feature_Powerup == Model_Core::PowerupFeatureMode::Adventure;
}

void BubbleHolderUIController::OnModelStart() {
  closed->SetActive(!active && HasSupers());
  if (PlayerModel()->ID != Player::One || !IsAdventure() || OwnedKinds().empty()) return;
  Shown() = BubbleTypes::NA;
  CyclePowerUpSFX(false);
  ForceShow();
}

// Switching returns a loaded power ball to the stock. If it was the last one, the clam opens again.
void BubbleHolderUIController::OnPlayerSwitch(Player id, BubbleTypes, BubbleTypes, bool manual) {
  if (id == Player::One && manual && !active) OnModelStart();
}

// ---- Showing and hiding the clam

void BubbleHolderUIController::Show() {
  if (PlayerModel()->ID == Player::One || Character_GlobalInfo::TwoPlayersOnThisDevice()) ForceShow();
}

void BubbleHolderUIController::ForceShow() {
  StopAll();
  Initialize();
  slide.Kill();
  slide = MoveY(m_RectTransform.Get(), 0, 0.5f).Ease(Ease::OutBack);
  m_BubbleSlot->flash = 1;
  Change(m_BubbleSlot.Get(), &Image::flash, 0, 0.5f);
  GameAudio::sound().PlayOneShot(onSuperFullSound.Get());
  active = true;
  closed->SetActive(false);
}

void BubbleHolderUIController::Hide(bool shouldWait) {
  active = false;
  slide.Kill();
  slide = MoveY(m_RectTransform.Get(), HIDDEN, shouldWait ? 0.25f : 0).Ease(Ease::OutQuad);
  closed->SetActive(HasSupers());
}

// ---- The special bubble in the clam

static std::string NameOfBall(BubbleTypes type) { return LanguageManager::GetText("LK.Ball." + NameOf(type)); }

void BubbleHolderUIController::Initialize() {
  auto player = PlayerModel();
  if (player && !IsAdventure()) Shown() = player->RevengeSuperType;
  const BubbleTypes type = Shown();
  m_BubbleCounter->node->SetActive(IsAdventure());
  Stop(&BubbleHolderUIController::AnimateText);
  if (!IsSuperType(type)) {
    LogError("CANNOT INITIALIZE BUBBLE SLOT - Wrong ball type: " + NameOf(type) +
             " id: " + (player ? NameOf(player->ID) : ""));
    m_BubbleSlot->picture = nullptr;
    return;
  }
  auto& info = m_RevengeCharacterInformation->m_BubbleInfo;
  m_BubbleSlot->picture = BattlePictures::Bubble(type);
  m_BubbleSlotGlow->color = Of(info.glow, type);
  m_BubbleTypeText->text = NameOfBall(type);
  Start(&BubbleHolderUIController::AnimateText, info.TextAnimationSwapRate);
}

Routine BubbleHolderUIController::AnimateText(float swapRate) {
  const Color looks[] = {{1, 1, 1}, m_BubbleSlotGlow->color};
  for (size_t k = 0;; k++) {
    m_BubbleTypeText->color = looks[k % 2].Faded(1);
    co_await Seconds{swapRate};
  }
}

void BubbleHolderUIController::OnFrame() {
  auto player = PlayerModel();
  if (!player) return;
  if (player->ID == Player::One) RefreshArrowAndCount();
  m_MeterText->text = std::to_string(int(player->RevengeSuperLevel())) + "%";
}

void BubbleHolderUIController::RefreshArrowAndCount() {
  m_BubbleCounter->text = "<size=50%>x </size>" + WithCommas(Owned(Shown()));
  m_BubbleSlotArrow->SetActive(IsAdventure() && OwnedKinds().size() > 1);
}

// ---- Choosing and taking

void BubbleHolderUIController::CyclePowerup() { CyclePowerUpSFX(true); }

void BubbleHolderUIController::CyclePowerUpSFX(bool playButtonSound) {
  const auto owned = OwnedKinds();
  if (owned.empty()) return Hide(false);
  if (playButtonSound) GameAudio::PlayBubbleSwitchSound();
  const auto next = std::ranges::upper_bound(owned, Shown());
  Shown() = next == owned.end() ? owned.front() : *next;
  Initialize();
}

void BubbleHolderUIController::EquipSuper() {
  if (!active || !PlayerModel()) return;
  GameAudio::PlayBubbleSwitchSound();
  if (IsAdventure()) EquipPowerBall();
  else PlayerModel()->TryEquipSuper = true;
}

void BubbleHolderUIController::EquipPowerBall() {
  auto& loaded = PlayerModel()->LoadedBubble;
  const BubbleTypes type = Shown();
  auto stock = PurseOf(type);
  if (loaded == type || !stock || !stock->Spend(1)) return;
  if (auto back = PurseOf(loaded)) *back += 1;  // returns the loaded special bubble to the player's stock
  loaded = type;
  if (Owned(type) == 0) CyclePowerUpSFX(false);
}

SCENE_NAMES(BubbleHolderUIController, m_RectTransform, closed, m_BubbleSlot, m_BubbleSlotGlow, m_BubbleSlotArrow,
            m_BubbleCounter, m_BubbleTypeText, m_MeterText, m_RevengeCharacterInformation, onSuperFullSound, EquipSuper,
            CyclePowerup)
