#include "game/online/broken_match.h"

#include "engine/core/global.h"
#include "engine/resources/preferences.h"
#include "game/economy/public_wager_data.h"
#include "game/foundation/character_global_info.h"
#include "game/online/nf_user.h"
#include "game/player_data/firebase_auth.h"
#include "services/cloud/cloud_database.h"

// Each player's own: who left a match pays for it, whoever has played here since.
static std::string MatchStateKey() { return "MATCHSTATEKEY/" + FirebaseAuth::UID(); }
static std::string UndecidedKey() { return "UNDECIDEDMATCH/" + FirebaseAuth::UID(); }  // its room
static std::string UndecidedRoom() { return Preferences::Current().Text(UndecidedKey()); }

static Global<bool> begunHere{false};  // in this run of the game

static void Keep(BrokenMatch::MatchStates state, const std::string& undecidedRoom) {
  Preferences::Current().Set(MatchStateKey(), int(state));
  Preferences::Current().Set(UndecidedKey(), undecidedRoom);
  Preferences::Current().Save();
}

BrokenMatch::MatchStates BrokenMatch::MatchState() {
  return MatchStates(Preferences::Current().Integer(MatchStateKey()));
}
void BrokenMatch::SetMatchState(MatchStates state) { Keep(state, ""); }
// Whoever closes a game that runs the server itself has left, and nobody else's server knows.
bool BrokenMatch::IsUndecided() { return !UndecidedRoom().empty() && (begunHere || !Cloud().host.empty()); }

void BrokenMatch::BeginMatch() {
  begunHere = true;
  auto& room = NFUser::current().clientUser().currentRoom;
  Keep(MatchState_Started, room && Character_GlobalInfo::AgainstPerson() ? room->room : "");  // computers stay
}

void BrokenMatch::AskWhoPays(std::function<void(bool answered)> done) {
  const std::string key = UndecidedKey(), room = UndecidedRoom();
  NFUser::current().clientUser().GetWhoPays(room, [=](const NFResponseWhoPays& answer) {
    if (answer.success() && key == UndecidedKey() && room == UndecidedRoom()) {
      SetMatchState(answer.Own()     ? MatchState_Started
                    : answer.Other() ? MatchState_ConnectionLost
                                     : MatchState_Crashed);
      if (!answer.Own()) PublicWagerData::ReturnWager();
    }
    done(answer.success());
  });
}

void BrokenMatch::CallOff() {
  SetMatchState(MatchState_Crashed);
  PublicWagerData::ReturnWager();
}
