#include "game/online/qj_platform_mode.h"

#include "engine/core/log.h"
#include "game/economy/crypto_currency.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/online/nf_user.h"
#include "game/online/zorp_client_user.h"
#include "game/progression/post_match_canvas.h"

static void ShowLobby() { AsyncSceneLoader::Load("NetworkLobbyNew", 0, false, true); }

void QJPlatformMode::Enter() {
  DialogManager::ShowLoading();
  ZORPUser::current().GetUserProfile([self = Ref(this)](auto* profile) {
    DialogManager::HideLoading();
    if (!self) return;
    if (profile) return self->OnLoginZORPDone();
    ZORPUser::current().Login([self](bool success, const std::string& info) {
      if (success && self) return self->ReadProfileAgain();
      LogWarning("Login ZORP Fail: " + info);
      DialogManager::Show("LK.Error", "LK.LoginZORPFailUnKnown");
    });
  });
}

void QJPlatformMode::ReadProfileAgain() {
  DialogManager::ShowLoading();
  ZORPUser::current().GetUserProfile([self = Ref(this)](auto* profile) {
    DialogManager::HideLoading();
    if (profile && self) return self->OnLoginZORPDone();
    LogWarning("Login ZORP Fail: Cannot Get User");
    DialogManager::Show("LK.Error", "LK.LoginZORPFailKnown");
  });
}

void QJPlatformMode::OnLoginZORPDone() {
  if (!NFUser::current().isTCPConnected()) NFUser::current().StartTCP();
  SetupTOZORPLobby();
  GameAudio::PlayButtonSound();
  PlayHideAnim();
}

void QJPlatformMode::SetupTOZORPLobby() {
  Character_GlobalInfo::gameMode = GameMode::PVP_NETWORKED;
  Character_GlobalInfo::isCryptoZORPMode = true;
  PostMatchCanvas::IsPublicMatch = true;
  CryptoCurrency::ListenToUserCurrencyChangeEvent();
  ShowLobby();
}

void PartnerLobby::OnStart() {
  const bool inside = Character_GlobalInfo::isCryptoZORPMode;
  entry->SetActive(ZORPClientUser::Exists() || inside);
  sign->picture = Get<Picture>(inside ? "Icons/Pearl" : "Icons/Gem");
  gems->SetActive(inside);
  if (inside) ZORPUser::current().GetUserProfile();  // a match has changed it
}

void PartnerLobby::Switch() {
  if (!std::exchange(Character_GlobalInfo::isCryptoZORPMode.value, false)) return QJPlatformMode::Show();
  ShowLobby();
}

SCENE_NAMES(QJPlatformMode, Enter)
SCENE_NAMES(PartnerLobby, entry, gems, sign, Switch)
