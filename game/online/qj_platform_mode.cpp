#include "game/online/qj_platform_mode.h"

#include "engine/core/log.h"
#include "game/economy/currency/crypto_currency.h"
#include "game/economy/currency/zorp_client_user.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/online/active_canvas_controller.h"
#include "game/online/nf_user.h"

void QJPlatformMode::Enter() { ReadProfile(true); }

void QJPlatformMode::ReadProfile(bool maySignIn) {
  DialogManager::ShowLoading();
  ZORPUser::current().GetUserProfile([self = Ref(this), maySignIn](auto* profile) {
    DialogManager::HideLoading();
    if (!self) return;
    if (profile) return self->OnLoginZORPDone();
    if (maySignIn) return self->SignIn();
    LogWarning("Login ZORP Fail: Cannot Get User");
    DialogManager::Show("LK.Error", "LK.LoginZORPFailKnown");
  });
}

void QJPlatformMode::SignIn() {
  ZORPUser::current().Login([self = Ref(this)](bool success, const std::string& info) {
    if (!self) return;  // the panel was closed; the sign-in remains valid
    if (success) return self->ReadProfile(false);
    LogWarning("Login ZORP Fail: " + info);
    DialogManager::Show("LK.Error", "LK.LoginZORPFailUnKnown");
  });
}

void QJPlatformMode::OnLoginZORPDone() {
  if (!NFUser::current().isTCPConnected()) NFUser::current().StartTCP();
  SetupTOZORPLobby();
  GameAudio::PlayButtonSound();
  Leave();
}

void QJPlatformMode::SetupTOZORPLobby() {
  Character_GlobalInfo::gameMode = GameMode::PVP_NETWORKED;
  CryptoCurrency::ListenToUserCurrencyChangeEvent();
  ActiveCanvasController::EnterGemLobby();
}

SCENE_NAMES(QJPlatformMode, Enter)
