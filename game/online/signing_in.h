// Shared by the sign-in screen and the sign-up: signing in without a password, and logging in to the game server.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/player_data/firebase_auth.h"

struct IdentitySignIn {  // a way to sign in without a password: a social network, or the phone's own sign-in
  void (*ask)(FirebaseAuth::Callback callback);
  const char* nameUnreadTitle;  // title of the error when the player's name can't be read
  const char* newPlayerScene;
};
extern const IdentitySignIn socialNetwork, platformSignIn;
bool HasPlatformSignIn();  // shows an error before it returns false

// Signs in, then checks whether the player already has a name. Shows the loading indicator meanwhile.
void SignInBy(const IdentitySignIn& identity, const std::string& failedTitle, std::function<void()> onAnswered,
              std::function<void(bool isKnown)> onSignedIn);

// Logs the current account in to its game server, and creates it there if necessary. Then saves the login for the next
// start and waits for the server's time. `onStepDone` is called after each response. If EnterGameServer is
// called several times, only the last call's `onReady` runs.
void EnterGameServer(std::function<void()> onStepDone, std::function<void()> onReady);

// Asks whether one of these earlier servers has moved to the current address, and if so takes over its login. The game
// can't decide this itself: a server that falsely claims to be the earlier one would receive the key to the account.
void AskIfServerMoved(std::vector<std::string> earlier, std::function<void(bool moved)> done);

bool HasSavedLogin();
// Logs in with the login saved on this device. Afterwards the player's record has to be downloaded again.
enum class SavedLogin { Works, Refused, NoResponse, InMatchOnOtherDevice };
void EnterWithSavedLogin(std::function<void(SavedLogin)> done, bool endsMatch = false);

// Shows a message from the cloud without its trailing line breaks.
void ShowCloudError(const std::string& title, const std::string& message);
