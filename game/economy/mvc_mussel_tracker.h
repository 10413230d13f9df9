// Mussels: the energy for adventure battles. Up to eight; one comes back every eight minutes by this device's clock.
#pragma once
#include <chrono>
#include <string>

#include "engine/core/calendar.h"
#include "game/foundation/of_player.h"

class MVC_MusselTracker {
public:
  static constexpr int MAX_MUSSELS = 8;
  static constexpr std::chrono::seconds RechargeTimeSpan{480}, CalculationTimeSpan{1};

  static int GetMusselCount();                // after what has come back meanwhile
  static std::string GetTimeTilNextMussel();  // "7:59", or that there is no room for more
  // What an offer of so many brings now: pearls buy only what fits, a film what is missing. 0: it isn't made.
  static int Offered(int number, bool forFilm);
  static void AddMussels(int number);
  static bool UseMussels(int number);  // false, and nothing changes, when there are fewer

  static void CheckForRecharge();  // cheap when asked each frame
  static int MusselCount();        // as stored
  static void SetMusselCount(int count);
  static Moment Time_LastRechargeTime();  // from when the next one grows
  static void SetTime_LastRechargeTime(Moment moment);

  static inline OfPlayer<float> TimeUntilNextRecharge{0.f};  // seconds
  static inline OfPlayer<std::string> StrTimeUntilNextRecharge;

private:
  static void Grow(std::chrono::seconds elapsed, bool sinceStored);

  static inline OfPlayer<bool> FirstCalculationSinceAppOpen{true};
  static inline OfPlayer<Moment> TimeLastCalculation;
};
