// What two online players ask and answer each other around a match. Sent as numbers. The two lobbies speak apart: after
// a match the quick one asks and accepts, with the same fighters or others, and in the internet lobby both say yes or
// no (NEW_). The quick one (RematchPanel) speaks both, as the opponent may stand in the other.
#pragma once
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
