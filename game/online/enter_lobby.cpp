#include "game/online/enter_lobby.h"

#include "game/foundation/async_scene_loader.h"
#include "game/foundation/game_audio.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/online/network_ui_controller.h"
#include "game/online/player_session.h"
#include "game/widgets/main_title_back_music_handler.h"

void EnterOnlineLobby(bool toFindMatch) {
  GameAudio::PlayButtonSound();
  if (toFindMatch && NetworkUIController::Instance())  // the lobby is open already
    return NetworkUIController::SelectMenu(NetworkUIController::Ranked);
  if (!PlayerSession::MayGoOnline()) return;
  if (toFindMatch) MVC_Multiplayer_Manager_Base::next->task = NextLobby::Task::OfferSearch;
  MainTitleBackMusicHandler::End();
  AsyncSceneLoader::LoadWithLoadingScreen("NetworkLobbyNew");
}

void BackToLobby(bool looksForMatch) {
  auto flow = OnlineMatch::Instance();
  if (!flow) return AsyncSceneLoader::LoadWithLoadingScreen("NetworkLobbyNew");
  flow->ShutdownNetwork({.forceAutoStart = looksForMatch});
}
