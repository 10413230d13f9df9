// Tracks whether the server accepts the player's session on this device. If not, a dialog asks how to continue: once,
// outside battles, and again when the player wants to go online.
#pragma once
#include <functional>

class PlayerSession {
public:
  enum class State {
    Active,
    OnOtherDevice,  // no connection until the player returns to this device; the record here is outdated
    Ended,          // the password was changed, or too many devices have signed in: the player has to sign in again
  };
  static State Now();  // a new player starts with `Active`
  static void Set(State state);
  static bool MayGoOnline();  // if false, a dialog asks how to continue
  // Asks whether to leave a match on another device. Shows the loading indicator before it calls `goOn`.
  static void AskToLeaveMatch(std::function<void()> goOn, std::function<void()> onStay = {});
  static void SignInAgain();
  static void PlayHere();  // uses the saved login; opens the sign-in screen only if it is rejected
};
