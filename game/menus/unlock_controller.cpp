#include "game/menus/unlock_controller.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/menus/unlockable_collection.h"
#include "game/player_data/character_data.h"

static std::string Words(const ProfileUnlockables_Base& unlocked, const char* common, const char* special, int number) {
  if (unlocked.isCommon()) return LanguageManager::GetTextFormat(common);
  return LanguageManager::GetTextFormat(
      special, {CharacterHelper::GetLocalizedClanAndName(unlocked.CharID), WithZeros(number, 2)});
}

void UnlockController::SetupAvatar(const ProfileUnlockables_Avatar& avatar) {
  UnlockableImage->node->SetActive(true), Title->node->SetActive(false);
  UnlockableImage->picture = avatar.Sprite_Avatar();
  UnlockableText->text =
      Words(avatar, "LK.UnlockMsg.NewCommonAvatar", "LK.UnlockMsg.SpecialAvatar", int(avatar.SpecificKey));
}

void UnlockController::SetupTitle(const ProfileUnlockables_Title& title) {
  UnlockableImage->node->SetActive(false), Title->node->SetActive(true);
  Title->Setup(&title);
  UnlockableText->text =
      Words(title, "LK.UnlockMsg.NewCommonTitle", "LK.UnlockMsg.SpecialTitle", int(title.SpecificKey));
}

void UnlockController::OnStart() {
  Turn(RaysPanel.Get(), RaysPanel->angle + 360, 5).Ease(Ease::Linear).Loops(Forever).RealTime();
  Scale(RaysPanel.Get(), 1.15f, 0.85f).Ease(Ease::InOutCubic).Loops(Forever, Loop::BackAndForth).RealTime();
  Scale(UnlockableImage->node, 1.25f, 1)
      .Ease(Ease::InOutCubic)
      .Delay(0.25f)
      .Loops(Forever, Loop::BackAndForth)
      .RealTime();
  Scale(Title->node, 2, 1).Ease(Ease::InOutCubic).Loops(Forever, Loop::BackAndForth).RealTime();
}

void UnlockController::Animate() {
  GameAudio::sound().PlayOneShot(unlockSFX.Get());
  transparency->opacity = 1;
  transparency->interactable = false;
  mainPanel->scale = UnlockableText->node->scale = {0, 0};
  Sequence steps(this);
  steps.RealTime();
  steps.Append(Scale(mainPanel.Get(), 1, 0.15f).Ease(Ease::OutBack))
      .Append(Scale(UnlockableText->node, 1, 0.15f).Ease(Ease::OutBack));
  steps.Then([this] { transparency->interactable = true; });
}

void UnlockController::ClosePanel() {
  transparency->interactable = false;
  Fade(transparency.Get(), 0, 0.15f).RealTime().Done(this, [this] { m_Collection->ProcessUnlockables(); });
}

SCENE_NAMES(UnlockController, m_Collection, transparency, mainPanel, RaysPanel, UnlockableImage, UnlockableText, Title,
            unlockSFX, ClosePanel)
