// The gate before everything online: is this version of the game new enough?
#pragma once
#include <functional>
#include <string>

class GameVersionCheck {
public:
  // `OnDone` runs once the version is found playable, perhaps at once. Until a check passes all callbacks wait, then
  // they run in order. `onStuck` is for who can't wait: the server was not reached.
  static void CheckGameVersion(std::function<void()> OnDone, bool showLoadingWhenProc,
                               std::function<void()> onStuck = {});
  static bool IsPlayableVersion();  // by what is known now
  static void OpenAppPage();

private:
  static void OnVersionFetchDone(bool success, const std::function<void()>& onStuck);
  static void OnVersionCorrect();
  static void OnVersionIncorrect(bool nothingBehind);
};
