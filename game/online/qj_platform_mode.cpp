#include "game/online/qj_platform_mode.h"

#include "engine/core/log.h"
#include "game/battle_model/model/player_buff.h"
#include "game/economy/crypto_currency.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/online/nf_user.h"
#include "game/online/partner_lobbies.h"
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
  PartnerLobby::justEntered = true;
  ShowLobby();
}

void PartnerLobby::OnStart() {
  const bool inside = Character_GlobalInfo::isCryptoZORPMode;
  Model::PlayerBuff::enable = !inside;  // gems are won without any help
  entry->SetActive(ZORPClientUser::Exists() || inside);
  gems->SetActive(inside);
  if (!inside) return;
  ZORPUser::current().GetUserProfile();  // a match has changed it
  if (std::exchange(*justEntered, false)) PublicLobbyCorvessa::Show();
}

void PartnerLobby::OnDestroy() { Model::PlayerBuff::enable = true; }

void PartnerLobby::Switch() {
  if (Character_GlobalInfo::isCryptoZORPMode) PrivateLobbyQJP::Show();
  else NetworkLobbyCorvessa::Show();
}

void PartnerLobby::Leave() {
  Character_GlobalInfo::isCryptoZORPMode = false;
  ShowLobby();
}

SCENE_NAMES(QJPlatformMode, Enter)
SCENE_NAMES(PartnerLobby, entry, gems, Switch)
