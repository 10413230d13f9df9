#include "game/lan/network_lobby_bgm.h"

#include "game/foundation/game_audio.h"

void NetworkLobbyBGM::OnEnable() { GameAudio::SwitchMusic(m_audioClip.Get(), 0, 0); }

SCENE_NAMES(NetworkLobbyBGM, m_audioClip)
