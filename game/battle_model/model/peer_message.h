// What a message of an online match means by the rules, for both games and the server's umpire.
#pragma once
#include <optional>

#include "game/battle_model/model/peer_action.h"
#include "server/protocol/match_messages.h"

namespace Model {

std::optional<PeerAction> ActionIn(const MatchMessage& message);  // none: it is about something else

}  // namespace Model
