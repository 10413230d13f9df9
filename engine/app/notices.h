// What the system tells the game about itself: listen to these to save, to stop a match, to follow a link.
#pragma once
#include <string>

#include "engine/core/event.h"
#include "engine/core/global.h"

struct AppNotices {
  Event<> paused;     // minimised, or sent to the back of a phone: no frame follows until it returns, but for KeepGoing
  Event<> resumed;    // always after a pause, never after lost focus alone
  Event<> focusLost;  // the player looks elsewhere; the game goes on, but may be closed from here
  bool looksElsewhere = false;  // since focusLost, until the player is back
  Event<> quitting;             // the last chance to write something down
  Event<std::string> opened;    // with a link, at the start or while it runs
};
extern Global<AppNotices> appNotices;
