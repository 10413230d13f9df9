// What the sign-in screen and the sign-up flow have in common: another identity in place of a password, and the way
// from a signed-in player into the game.
#pragma once
#include <functional>
#include <string>

#include "game/player_data/firebase_auth.h"

struct IdentitySignIn {  // by a social network, or by the phone's own sign-in
  void (*ask)(FirebaseAuth::Callback callback);
  const char* nameUnreadTitle;  // of a dialog
  const char* newPlayerScene;
};
extern const IdentitySignIn socialNetwork, platformSignIn;
bool HasPlatformSignIn();  // tells the player when this device has none

// Behind the loading indicator: signs in, then looks whether that player has a name already.
void SignInBy(const IdentitySignIn& identity, const std::string& failedTitle, std::function<void()> onAnswered,
              std::function<void(bool isKnown)> onSignedIn);

// Signs the account of NFUser::current in to its game server, which makes it if need be, keeps the login for the next
// start and waits for the server's clock. `onStepDone` follows the server's answer, whatever it is. Of several attempts
// only the last one arrives.
void EnterGameServer(std::function<void()> onStepDone, std::function<void()> onReady);

// The same by the login that this device keeps of who is still signed in. The player's record has to be read then.
enum class KeptLogin { Works, Refused, NoResponse, InMatchOnOtherDevice };  // the last: at another device, unless it may end
void EnterByKeptLogin(std::function<void(KeptLogin)> done, bool endsMatch = false);

// The cloud ends its sentences with line breaks.
void ShowCloudError(const std::string& title, const std::string& message);
