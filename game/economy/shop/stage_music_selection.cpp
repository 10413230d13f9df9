#include "game/economy/shop/stage_music_selection.h"

#include "engine/motion/moves.h"
#include "game/economy/shop/music_selection_controller.h"
#include "game/economy/shop/music_shop.h"
#include "game/economy/shop/shop_background.h"
#include "game/economy/shop/shop_screen.h"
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

void StageMusicSelectionCanvas::OnEnable() {
  MusicShopItemController::StopPreview();
  auto& music = *GameAudio::music();
  musicBefore = music.clip, loopStart = music.loopStart, loopEnd = music.loopEnd;
  PopupCanvas::OnEnable();
  Listen(closeButton->click, &StageMusicSelectionCanvas::RestoreMusic);
  shopButton->node->SetActive(!FindFirst<ShopBackground>());
}

void StageMusicSelectionCanvas::OnApplyChanges() {
  stageSelection->Apply();
  musicSelection->Apply();
  OnClose();
}

void StageMusicSelectionCanvas::OnClose() { closeButton->Click(); }
void StageMusicSelectionCanvas::RestoreMusic() { GameAudio::SwitchMusic(musicBefore.Get(), loopStart, loopEnd); }

void StageMusicSelectionCanvas::OnShop() {
  OnClose();
  shopScreen::Visit(ShopPage::Arenas);
}

SCENE_NAMES(SingleStageSelectionMenu, m_StageItem, m_FlashingImage, SelectLeft, SelectRight)
SCENE_NAMES(StageMusicSelectionCanvas, stageSelection, musicSelection, shopButton, OnApplyChanges, OnClose, OnShop)
SCENE_NAMES(StageMusicSelectionCanvasLoader)
