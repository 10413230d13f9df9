#include "game/lan/lan_match_channel.h"

#include "game/foundation/character_global_info.h"
#include "game/lan/network_manager_custom.h"

static NetworkManager_Custom* Link() { return NetworkManager_Custom::instance.value.Get(); }

bool LanMatchChannel::IsConnected() const { return Link() && Link()->HasOther(); }

bool LanMatchChannel::OpponentIsThere() const { return Character_GlobalInfo::AgainstPerson(); }

void LanMatchChannel::OnEnable() {
  Controller_Network_NF::OnEnable();
  Listen(node->Get<NetworkManager_Custom>()->OnMessage, &LanMatchChannel::OnLanMessage);
}

void LanMatchChannel::Transmit(const std::string& text) { Link()->Send(Lan_StringRPC, LanWriter().Text(text).bytes); }

void LanMatchChannel::OnLanMessage(int id, const std::string& payload) {
  if (id == Lan_StringRPC) Receive(LanReader(payload).Text());
}

void LanMatchChannel::BeginMatch() {
  ForgetMatch();
  IsHost = Link()->isServer;
  ThisPlayer = PlayerState(true);
  RemotePlayer = PlayerState(false);
  RemotePlayer->SetCharacterNameID(Character_GlobalInfo::GetOpponentPlayer().ID);
  ThisPlayer->SetCharacterNameID(Character_GlobalInfo::GetMainPlayer().ID);
}

SCENE_NAMES(LanMatchChannel)
