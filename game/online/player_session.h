// Whether the server lets who is signed in go on at this device. Whoever learns of it says so here. The question that
// follows is put from here alone: once, as soon as no battle stands, and again when they want to go online.
#pragma once
#include <functional>

class PlayerSession {
public:
  enum class State {
    Fine,
    Elsewhere,  // gone on at another device: no link until the player wants to play here, and the record here is old
    Ended,      // by a new password, or on too many devices: nothing is taken before the player signs in again
  };
  static State Now();  // whoever signs in next begins anew
  static void Set(State state);
  static bool MayGoOnline();  // else it asks
  // One that runs elsewhere. It shows that it loads before it goes on.
  static void AskToLeaveMatch(std::function<void()> goOn, std::function<void()> onStay = {});
  static void SignInAnew();
  static void PlayHere();  // by the login kept on this device; asks for a new one only if that is refused
};
