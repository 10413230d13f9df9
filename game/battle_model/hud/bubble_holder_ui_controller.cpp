#include "game/battle_model/hud/bubble_holder_ui_controller.h"

#include "game/battle_model/view/battle_pictures.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/user_data_dictionary.h"

using Model::BubbleTypes;
using Model::Model_Core;
using Model::Player;

static constexpr std::array<BubbleTypes, 3> POWER_BALLS = {BubbleTypes::Stunner, BubbleTypes::CannonBall,
                                                           BubbleTypes::Eraser};

static DataStructs::Dictionalizer::Stored<int>* StockOf(BubbleTypes type) {
  auto& items = UserDataDictionary::Items();
  switch (type) {
    case BubbleTypes::Stunner: return &items.StunnerBall;
    case BubbleTypes::CannonBall: return &items.IronBall;
    case BubbleTypes::Eraser: return &items.ColorEraserBall;
    default: return nullptr;
  }
}

static int Owned(BubbleTypes type) {
  auto stock = StockOf(type);
  return stock ? int(*stock) : 0;
}

static int OwnedKinds() {
  return int(std::ranges::count_if(POWER_BALLS, [](BubbleTypes type) { return Owned(type) > 0; }));
}

void BubbleHolderUIController::OnEnable() {
  Model::Model_Events::Instance().OnModelStart.Add(this, &BubbleHolderUIController::OnModelStart);
}
void BubbleHolderUIController::OnDisable() {
  Model::Model_Events::Instance().OnModelStart.Remove(this, &BubbleHolderUIController::OnModelStart);
}

void BubbleHolderUIController::OnStart() {
  Hide();
  if (PlayerModel()) OnModelStart();
}

bool BubbleHolderUIController::IsAdventure() const {
  auto model = Model();
  return model && model->Feature_Powerup == Model_Core::PowerupFeatureMode::Adventure;
}

void BubbleHolderUIController::OnModelStart() {
  node->SetActive(Model()->Feature_Powerup != Model_Core::PowerupFeatureMode::Disabled &&
                  (PlayerModel()->ID == Player::One || !IsAdventure()));
  if (PlayerModel()->ID != Player::One || !IsAdventure() || OwnedKinds() == 0) return;
  shown = BubbleTypes::Eraser;
  Cycle();
  ForceShow();
}

// ---- Opening and closing

void BubbleHolderUIController::Show() {
  if (PlayerModel()->ID == Player::One || Model()->gameMode == GameMode::PVP_LOCAL) ForceShow();
}

void BubbleHolderUIController::ForceShow() {
  if (!IsAdventure()) shown = PlayerModel()->RevengeSuperType;
  m_BubbleSlot->picture = BattlePictures::Bubble(shown);
  open->SetActive(true);
  closed->SetActive(false);
  GameAudio::sound().PlayOneShot(onSuperFullSound.Get());
  active = true;
}

void BubbleHolderUIController::Hide() {
  active = false;
  open->SetActive(false);
  closed->SetActive(true);
}

void BubbleHolderUIController::OnFrame() {
  auto player = PlayerModel();
  if (!player) return;
  m_BubbleSlotArrow->SetActive(active && IsAdventure() && OwnedKinds() > 1);
  const int number = IsAdventure() ? Owned(shown) : int(player->RevengeSuperLevel());
  m_BubbleCounter->text = IsAdventure() ? "x " + std::to_string(number) : active ? "" : std::to_string(number) + "%";
}

// ---- Choosing and taking

void BubbleHolderUIController::Cycle() {
  if (OwnedKinds() == 0) return Hide();
  size_t at = size_t(std::ranges::find(POWER_BALLS, shown) - POWER_BALLS.begin());
  do at = (at + 1) % POWER_BALLS.size();
  while (Owned(POWER_BALLS[at]) == 0);
  shown = POWER_BALLS[at];
  m_BubbleSlot->picture = BattlePictures::Bubble(shown);
}

void BubbleHolderUIController::CyclePowerup() {
  GameAudio::PlayBubbleSwitchSound();
  Cycle();
}

void BubbleHolderUIController::EquipSuper() {
  if (!active || !PlayerModel()) return;
  GameAudio::PlayBubbleSwitchSound();
  if (IsAdventure()) EquipPowerBall();
  else PlayerModel()->TryEquipSuper = true;
}

void BubbleHolderUIController::EquipPowerBall() {
  auto& loaded = PlayerModel()->LoadedBubble;
  auto stock = StockOf(shown);
  if (loaded == shown || !stock || Owned(shown) <= 0) return;
  if (auto back = StockOf(loaded)) *back = *back + 1;  // what was loaded returns to the player
  loaded = shown;
  *stock = *stock - 1;
  if (Owned(shown) == 0) Cycle();
}

SCENE_NAMES(BubbleHolderUIController, open, closed, m_BubbleSlot, m_BubbleCounter, m_BubbleSlotArrow, onSuperFullSound,
            EquipSuper, CyclePowerup)
