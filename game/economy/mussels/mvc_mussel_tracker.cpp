#include "game/economy/mussels/mvc_mussel_tracker.h"

#include "game/foundation/language_manager.h"
#include "game/player_data/game_save.h"
#include "game/player_data/purse.h"
#include "game/player_data/stored_date.h"
#include "game/player_data/user_data_dictionary.h"

int MVC_MusselTracker::MusselCount() { return Mussels(); }
void MVC_MusselTracker::SetMusselCount(int count) { Mussels() = std::min(count, MAX_MUSSELS); }

Moment MVC_MusselTracker::Time_LastRechargeTime() {
  const Moment now = DeviceTime();
  auto stored = ReadDate(UserDataDictionary::Gamesave().MusselLastRechargeTime);
  if (stored && *stored <= now) return *stored;  // a time in the future is invalid: the device's clock was wrong
  SetTime_LastRechargeTime(now);
  return now;
}
void MVC_MusselTracker::SetTime_LastRechargeTime(Moment moment) {
  UserDataDictionary::Gamesave().MusselLastRechargeTime = WriteDate(moment);
}

int MVC_MusselTracker::GetMusselCount() {
  CheckForRecharge();
  return MusselCount();
}

int MVC_MusselTracker::GetOfferedCount(int number, bool forAdvert) {
  const int fits = std::min(number, MAX_MUSSELS - GetMusselCount());
  return forAdvert || fits == number ? fits : 0;
}

std::string MVC_MusselTracker::GetTimeTilNextMussel() {
  CheckForRecharge();
  return MusselCount() < MAX_MUSSELS ? StrTimeUntilNextRecharge() : LanguageManager::GetText("Lk.Adv.Map.Full");
}

std::string MVC_MusselTracker::StrTimeUntilNextRecharge() {
  const int seconds = int(TimeUntilNextRecharge);
  std::string rest = std::to_string(seconds % 60);
  return std::to_string(seconds / 60) + (rest.size() < 2 ? ":0" : ":") + rest;
}

// Recharges mussels for the time that has passed since the previous call; the first call counts from the saved moment.
// Fractions of a second are left for the next call.
void MVC_MusselTracker::CheckForRecharge() {
  const Moment now = DeviceTime();
  const bool first = FirstCalculationSinceAppOpen || *TimeLastCalculation > now;
  if (first) {
    TimeLastCalculation = Time_LastRechargeTime();
    TimeUntilNextRecharge = float(RechargeTimeSpan.count());
  }
  const auto elapsed = std::chrono::duration_cast<std::chrono::seconds>(now - *TimeLastCalculation);
  if (elapsed < CalculationTimeSpan) return;
  TimeLastCalculation = *TimeLastCalculation + elapsed;
  FirstCalculationSinceAppOpen = false;
  if (MusselCount() < MAX_MUSSELS) Recharge(elapsed, first);
}

void MVC_MusselTracker::Recharge(std::chrono::seconds elapsed, bool sinceStored) {
  long recharged = elapsed / RechargeTimeSpan;
  if (recharged || sinceStored) {  // counts as if recharging had started `elapsed` ago
    TimeUntilNextRecharge = float((RechargeTimeSpan - elapsed % RechargeTimeSpan).count());
    if (recharged) SetTime_LastRechargeTime(Time_LastRechargeTime() + RechargeTimeSpan * recharged);
  } else {
    TimeUntilNextRecharge = *TimeUntilNextRecharge - float(elapsed.count());
    if (TimeUntilNextRecharge <= 0) {
      recharged = 1;
      SetTime_LastRechargeTime(*TimeLastCalculation + std::chrono::seconds(int(TimeUntilNextRecharge)));
      TimeUntilNextRecharge = *TimeUntilNextRecharge + float(RechargeTimeSpan.count());
    }
  }
  if (recharged) SetMusselCount(int(std::min<long>(MusselCount() + recharged, MAX_MUSSELS)));
}

void MVC_MusselTracker::AddMussels(int number) {
  SetMusselCount(MusselCount() + number);
  if (MusselCount() == MAX_MUSSELS) SetTime_LastRechargeTime(DeviceTime());
}

bool MVC_MusselTracker::UseMussels(int number) {
  CheckForRecharge();
  const bool full = MusselCount() >= MAX_MUSSELS;
  if (!Mussels().Spend(number)) return false;
  if (full) {  // recharging had stopped at the maximum; it starts again now
    SetTime_LastRechargeTime(DeviceTime());
    TimeUntilNextRecharge = float(RechargeTimeSpan.count());
  }
  return true;
}
