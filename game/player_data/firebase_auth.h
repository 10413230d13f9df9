// Who is signed in to the cloud.
#pragma once
#include <string>

#include "engine/core/global.h"

class FirebaseAuth {
public:
  static const std::string& UID() { return uid.value; }  // empty when nobody is signed in

  static inline Global<std::string> uid;
  static inline Global<bool> successfullyLoggedIn{false};  // and the player's records are here
};
