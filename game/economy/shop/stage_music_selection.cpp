#include "game/economy/shop/stage_music_selection.h"

#include "engine/motion/moves.h"
#include "game/economy/shop/music_selection_controller.h"
#include "game/economy/shop/music_shop.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_info.h"
#include "game/player_data/choices.h"

void SingleStageSelectionMenu::OnEnable() {
  auto& chosen = SelectedBackgroundImage();
  if (!GameInfo::stage().IsOwnedItem(chosen)) chosen = GameInfo::stage().GetNextOwnedId(chosen, 1);
  stage = chosen;
  m_StageItem->SetupStage(stage);
}

void SingleStageSelectionMenu::Step(int direction) {
  stage = GameInfo::stage().GetNextOwnedId(stage, direction);
  m_FlashSequence.Kill();
  m_FlashingImage->color = {1, 1, 1, 0};
  m_FlashSequence = Sequence(this);
  m_FlashSequence.RealTime();
  m_FlashSequence.Append(Fade(m_FlashingImage.Get(), 1, 0.1f).Ease(Ease::OutSine));
  m_FlashSequence.Then([this] { m_StageItem->SetupStage(stage); });
  m_FlashSequence.Append(Fade(m_FlashingImage.Get(), 0, 0.1f).Ease(Ease::InSine));
}

void SingleStageSelectionMenu::Apply() { SelectedBackgroundImage() = stage; }
bool SingleStageSelectionMenu::IsInUse() const { return SelectedBackgroundImage() == stage; }

void ArenaUseButton::OnFrame() {
  const bool inUse = stageSelection->IsInUse() && musicSelection->IsInUse();
  node->Get<Button>()->interactable = !inUse;
  node->InChildren<Label>()->text = inUse ? "LK.EQUIPED" : "LK.Arena.Use";
}

void StageMusicSelectionCanvas::OnEnable() {
  MusicShopItemController::StopPreview();
  auto& music = *GameAudio::music();
  musicBefore = music.clip, loopStart = music.loopStart, loopEnd = music.loopEnd;
  PopupCanvas::OnEnable();
  Listen(closeButton->click, &StageMusicSelectionCanvas::RestoreMusic);
}

void StageMusicSelectionCanvas::OnApplyChanges() {
  stageSelection->Apply();
  musicSelection->Apply();
  OnClose();
}

void StageMusicSelectionCanvas::OnClose() { closeButton->Click(); }
void StageMusicSelectionCanvas::RestoreMusic() { GameAudio::SwitchMusic(musicBefore.Get(), loopStart, loopEnd); }

SCENE_NAMES(SingleStageSelectionMenu, m_StageItem, m_FlashingImage, SelectLeft, SelectRight)
SCENE_NAMES(ArenaUseButton, stageSelection, musicSelection)
SCENE_NAMES(StageMusicSelectionCanvas, stageSelection, musicSelection, OnApplyChanges, OnClose)
SCENE_NAMES(StageMusicSelectionCanvasLoader)
