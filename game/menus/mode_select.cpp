#include "game/menus/mode_select.h"

#include "engine/motion/moves.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/touch.h"
#include "game/economy/express_mussel_purchase_canvas.h"
#include "game/economy/mvc_mussel_tracker.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_version_check.h"
#include "game/menus/main_title.h"
#include "game/menus/main_title_back_music_handler.h"
#include "game/widgets/ring.h"

static constexpr float turnSeconds = 0.5f, touchableAfter = 0.3f, swaySeconds = 8;

// ---- The ring

void ModeSelect::OnCreate() {
  for (auto& card : testimages) {
    card->interactable = false;
    card->node->scale = {HIDE_BUTTON_SCALE, HIDE_BUTTON_SCALE};
    PlaceOf(card->node) = PlaceOf(middleStage.Get());
  }
}

void ModeSelect::OnStart() {
  UpdateSwipeMovement();
  Tint(BackGround.Get(), BGColor2, swaySeconds).From(BGColor1).Loops(Forever, Loop::BackAndForth);
}

void ModeSelect::Turn(int direction) {
  if (!enableSwipe) return;
  testimages[MIDDLE]->interactable = false;
  Node* arriving = TurnRing(testimages, direction)->node;  // crosses behind the others
  PlaceOf(arriving) = PlaceOf((direction > 0 ? leftStage : rightStage).Get());
  chosen = (chosen + dots.size() + size_t(direction)) % dots.size();
  UpdateSwipeMovement();
}

void ModeSelect::UpdateSwipeMovement() {
  const Ref<Node> stages[] = {leftStage, middleStage, rightStage};
  for (size_t slot = 0; slot < testimages.size(); slot++) {
    Node* card = testimages[slot]->node;
    card->SetActive(slot <= RIGHT);
    if (slot > RIGHT) continue;
    Image* shade = card->Find("Sign/Shade")->Get<Image>();
    KillTweens(card);
    KillTweens(shade);
    Move(card, PlaceOf(stages[slot].Get()), turnSeconds);
    Scale(card, slot == MIDDLE ? MIDDLE_BUTTON_SCALE : SIDE_BUTTON_SCALE, turnSeconds);
    Fade(shade, slot == MIDDLE ? 0 : 0.45f, turnSeconds);
  }
  testimages[MIDDLE]->node->SetAsLast();
  for (size_t dot = 0; dot < dots.size(); dot++)
    dots[dot]->picture = Get<Picture>(dot == chosen ? "Kit/DotOn" : "Kit/DotOff");
  KillTweens(playSign.Get());
  playSign->scale = {};
  Cancel(&ModeSelect::DelayMiddleInteractable);
  Call(&ModeSelect::DelayMiddleInteractable, touchableAfter);
}

void ModeSelect::DelayMiddleInteractable() {
  testimages[MIDDLE]->interactable = true;
  Scale(playSign.Get(), 1, 0.25f).Ease(Ease::OutBack);
}

void ModeSelect::OnFrame() {
  if (outOfLives && MVC_MusselTracker::GetMusselCount() > 1) std::exchange(outOfLives, {})->PlayHideAnim();
  if (DialogManager::ShowsAny()) return;
  if (input->Pressed(Key::Left)) LeftSwipe();
  if (input->Pressed(Key::Right)) RightSwipe();
}

// ---- The ways in

bool ModeSelect::HasMussels(int number) {
  if (MVC_MusselTracker::GetMusselCount() >= number) return true;
  ExpressMusselPurchaseCanvas::Show();
  outOfLives = *ExpressMusselPurchaseCanvas::_inst;
  return false;
}

void ModeSelect::WaitForFourFrames(const std::string& scene, bool autoHide) {
  backButton->SetActive(false);
  AsyncSceneLoader::LoadWithLoadingScreen(scene, 1, autoHide);
  MainTitleBackMusicHandler::End();
}

void ModeSelect::AdventureClicked() {
  GameAudio::PlayButtonSound();
  if (HasMussels(1)) StartAdventure();
}

void ModeSelect::InterNetLobbyClicked() {
  GameAudio::PlayButtonSound();
  GameVersionCheck::CheckGameVersion(
      [self = Ref(this)] {
        if (self) self->WaitForFourFrames("NetworkLobbyNew", true);
      },
      true);
}

void ModeSelect::NetworkLobbyClicked() {
  GameAudio::PlayButtonSound();
  WaitForFourFrames("NetworkReset", false);  // which raises the curtain itself
}

void ModeSelect::VersusClicked() {
  if (!HasMussels(2)) return;
  GameAudio::PlayButtonSound();
  ChooseLocalVersus();
  WaitForFourFrames("CharacterSelect", true);
}

void ModeSelect::PracticeClicked() { StartPractice(); }

void ModeSelect::BackButtonClicked() {
  GameAudio::PlayButtonSound();
  LoadScene("Menu_Title_Screen");
}

SCENE_NAMES(ModeSelect, testimages, leftStage, middleStage, rightStage, dots, playSign, backButton, BackGround,
            BGColor1, BGColor2, enableSwipe, LeftSwipe, RightSwipe, AdventureClicked, InterNetLobbyClicked,
            NetworkLobbyClicked, VersusClicked, PracticeClicked, BackButtonClicked)
