// What two online players ask and answer each other around a match. Sent as numbers. The two lobbies speak apart: after
// a match the quick one asks and accepts, with the same fighters or others, and in the internet lobby both say yes or
// no (NEW_). The quick one (RematchPanel) speaks both, as the opponent may stand in the other.
#pragma once
#include <algorithm>
#include <iterator>

#include "engine/core/names.h"

enum class Controller_Network_Message {
  NA = 0,
  ASK_FOR_REMATCH = 1,
  ASK_FOR_CHARACTERSELECT = 2,
  ACCEPT_REMATCH = 3,
  ACCEPT_CHARACTERSELECT = 4,
  REJECT_REMATCH = 5,
  REJECT_CHARACTESRELECT = 6,
  SHELL_TOPUP_REQUIRED = 7,
  SHELL_TOPUP_SUCCESS = 8,
  QUITTOLOBBY = 9,
  PRIVATE_ACCEPTMATCH = 10,
  PRIVATE_DECLINEMATCH = 11,
  NEW_ACCEPTREMATCH = 12,
  NEW_DECLINEREMATCH = 13,
};
SCENE_ENUM(Controller_Network_Message, NA, ASK_FOR_REMATCH, ASK_FOR_CHARACTERSELECT, ACCEPT_REMATCH,
           ACCEPT_CHARACTERSELECT, REJECT_REMATCH, REJECT_CHARACTESRELECT, SHELL_TOPUP_REQUIRED, SHELL_TOPUP_SUCCESS,
           QUITTOLOBBY, PRIVATE_ACCEPTMATCH, PRIVATE_DECLINEMATCH, NEW_ACCEPTREMATCH, NEW_DECLINEREMATCH)

// The two ways to another match, in the order of the quick lobby's buttons: the same fighters again, or a new choice.
struct RematchWords {
  Controller_Network_Message ask, yes, no;
  constexpr bool Has(Controller_Network_Message word) const { return word == ask || word == yes || word == no; }
};
inline constexpr RematchWords RematchWays[] = {
    {Controller_Network_Message::ASK_FOR_REMATCH, Controller_Network_Message::ACCEPT_REMATCH,
     Controller_Network_Message::REJECT_REMATCH},
    {Controller_Network_Message::ASK_FOR_CHARACTERSELECT, Controller_Network_Message::ACCEPT_CHARACTERSELECT,
     Controller_Network_Message::REJECT_CHARACTESRELECT}};

inline const RematchWords* WayOf(Controller_Network_Message word) {  // null: it is about something else
  const auto found = std::ranges::find_if(RematchWays, [word](auto& way) { return way.Has(word); });
  return found == std::end(RematchWays) ? nullptr : found;
}
