#include "game/battle_model/hud/player_character_ui_controller.h"

#include "engine/motion/moves.h"
#include "game/characters/character_asset_loader.h"
#include "game/foundation/game_audio.h"

using Model::BubbleTypes;
using Model::Player;
using Model::RevengeSuperEventState;

void PlayerCharacterUIController::OnEnable() {
  auto& events = Model::Model_Events::Instance();
  events.OnModelStart.Add(this, &PlayerCharacterUIController::OnModelStart);
  events.OnRevengeSuper.Add(this, &PlayerCharacterUIController::OnRevengeSuper);
  events.OnStunBreak.Add(this, &PlayerCharacterUIController::OnStunBreak);
  events.OnGameResult.Add(this, &PlayerCharacterUIController::OnGameResult);
  if (auto player = PlayerModel(); player && player->Model.ModelStarted) OnModelStart();
}

void PlayerCharacterUIController::OnDisable() {
  auto& events = Model::Model_Events::Instance();
  events.OnModelStart.Remove(this, &PlayerCharacterUIController::OnModelStart);
  events.OnRevengeSuper.Remove(this, &PlayerCharacterUIController::OnRevengeSuper);
  events.OnStunBreak.Remove(this, &PlayerCharacterUIController::OnStunBreak);
  events.OnGameResult.Remove(this, &PlayerCharacterUIController::OnGameResult);
}

void PlayerCharacterUIController::OnModelStart() {
  static constexpr std::array<const char*, 4> CLANS = {"Squid", "Octopus", "Mermaid", "Shark"};
  const std::string clan = CLANS[size_t(PlayerModel()->Clan)];
  m_BackgroundMask->picture = Get<Picture>("Hud/PortraitBack" + clan);
  m_CharacterMask->picture = Get<Picture>("Hud/Portrait" + clan);
  CharacterAssetLoader::Get(PlayerModel()->Name, this,
                            [this](auto& loader) { m_CharacterImage->picture = loader.LoadAvatar_Main(); });
}

void PlayerCharacterUIController::OnFrame() {
  static constexpr float FULL = 0.84f;  // the share of the ring that a full meter fills
  auto player = PlayerModel();
  if (!player) return;
  m_RevengeSuperFillPercent += (player->RevengeSuperLevel() - m_RevengeSuperFillPercent) * 0.04f;
  m_FillBar->fill = m_RevengeSuperFillPercent / 100 * FULL;
}

void PlayerCharacterUIController::OnRevengeSuper(Player id, BubbleTypes, RevengeSuperEventState state) {
  if (!IsMine(id)) return;
  switch (state) {
    case RevengeSuperEventState::Available:
      Pulse(true);
      m_BubbleHolder->Show();
      break;
    case RevengeSuperEventState::Loaded:
      Pulse(false);
      m_BubbleHolder->Hide();
      break;
    case RevengeSuperEventState::Animating: Pulse(false); break;
    default: ResetRevengeState();
  }
}

void PlayerCharacterUIController::OnStunBreak(Player id, float, BubbleTypes, BubbleTypes) {
  if (!IsMine(id)) return;
  GameAudio::sound().PlayOneShot(stunBreakerSound.Get());
  ResetRevengeState();
}

void PlayerCharacterUIController::ResetRevengeState() {
  Pulse(false);
  if (auto model = Model(); model && model->Feature_Powerup == Model::Model_Core::PowerupFeatureMode::RevengeSuper)
    m_BubbleHolder->Hide();
}

void PlayerCharacterUIController::Pulse(bool on) {
  pulse.Kill();
  m_CharacterImage->flash = 0;
  if (on) pulse = Change(m_CharacterImage.Get(), &Image::flash, 0.4f, 0.35f).Loops(Forever, Loop::BackAndForth);
}

SCENE_NAMES(PlayerCharacterUIController, m_BackgroundMask, m_FillBar, m_CharacterMask, m_CharacterImage, m_BubbleHolder,
            stunBreakerSound)
