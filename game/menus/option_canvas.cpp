#include "game/menus/option_canvas.h"

#include "engine/core/blank.h"
#include "game/foundation/firebase_remote_config.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/web_addresses.h"

// The server's operator can replace the support address. If it is empty, the button for it is hidden.
static std::string SupportAddress() {
  return FirebaseRemoteConfig::GetString("support_email", WebAddresses::Get().support);
}

void OptionPopup::OnEnable() {
  PopupPanel::OnEnable();
  Listen(emailButton->click, &OptionPopup::OnEmailClick);
  emailButton->node->SetActive(!IsBlank(SupportAddress()));
}

void OptionCanvas::OnEmailClick() {
  DialogManager::Show("FOR SUPPORT",
                      std::string("please contact us on:<br><color=#C4470A>") + SupportAddress() + "</color>");
}

void OptionCanvasForCorvessa::OnEmailClick() {
  DialogManager::Show(
      "LK.Option.Email1",
      LanguageManager::GetTextFormat("LK.Option.Email2", {"<br>", "<color=#C4470A>", SupportAddress(), "</color>"}));
}

void OptionCanvasLoader::Show() {
  GameAudio::PlayButtonSound();
  OptionCanvasForCorvessa::Show();
}

SCENE_NAMES(OptionPopup, emailButton)
SCENE_NAMES(OptionCanvas)
SCENE_NAMES(OptionCanvasForCorvessa)
SCENE_NAMES(OptionCanvasLoader, Show)
