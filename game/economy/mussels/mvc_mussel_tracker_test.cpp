#include "game/economy/mussels/mvc_mussel_tracker.h"

#include "engine/core/testing.h"
#include "game/player_data/stored_date.h"

using namespace std::chrono_literals;
using Tracker = MVC_MusselTracker;

static const Moment noon = *ReadDate("2026-06-01T12:00:00");

static void Keep(int mussels, Moment since) {
  SetDeviceTime(noon);
  Tracker::SetMusselCount(mussels);
  Tracker::SetTime_LastRechargeTime(since);
}
static Moment Since() { return Tracker::Time_LastRechargeTime(); }

TEST(Mussels, MusselsRechargeWhileTheGameIsClosed) {
  Keep(5, noon - 20min);
  EXPECT_EQ(Tracker::GetMusselCount(), 7);
  EXPECT_EQ(Since(), noon - 4min);
  EXPECT_EQ(Tracker::GetTimeTilNextMussel(), "4:00");
}

TEST(Mussels, MusselsRechargeWhileTheGameRunsOrTheDeviceSleeps) {
  Keep(6, noon - 380s);
  EXPECT_EQ(Tracker::GetTimeTilNextMussel(), "1:40");
  SetDeviceTime(noon + 600s);  // longer than one recharge, as if the device had slept
  EXPECT_EQ(Tracker::GetMusselCount(), 7);
  EXPECT_EQ(Tracker::GetTimeTilNextMussel(), "6:00");
  for (int second = 601; second <= 960; second++) {
    EXPECT_EQ(Tracker::GetMusselCount(), 7);
    SetDeviceTime(noon + second * 1s);
  }
  EXPECT_EQ(Tracker::GetTimeTilNextMussel(), "Full");
}

TEST(Mussels, MusselRechargeTimeDoesNotDependOnHowOftenItIsChecked) {
  for (auto between : {16ms, 700ms, 1900ms, 7000ms}) {
    Keep(2, noon);
    Tracker::GetMusselCount();
    for (Moment time = noon; time <= noon + 5 * 480s + 7s; time += between) {
      SetDeviceTime(time);
      Tracker::GetMusselCount();
    }
    EXPECT_EQ(Tracker::MusselCount(), 7) << between.count();
  }
}

TEST(Mussels, MusselRechargeStartsWhenAPlayerWithTheMaximumUsesOne) {
  Keep(8, noon - 5h);
  EXPECT_EQ(Tracker::GetMusselCount(), 8);
  EXPECT_EQ(Since(), noon - 5h);
  SetDeviceTime(noon + 10s);
  EXPECT_TRUE(Tracker::UseMussels(1));
  EXPECT_EQ(Since(), noon + 10s);
  EXPECT_EQ(Tracker::GetTimeTilNextMussel(), "8:00");
  SetDeviceTime(noon + 11s);
  EXPECT_EQ(Tracker::GetTimeTilNextMussel(), "7:59");
  EXPECT_FALSE(Tracker::UseMussels(8));
  EXPECT_EQ(Tracker::GetMusselCount(), 7);
  Tracker::AddMussels(4);
  EXPECT_EQ(Tracker::GetMusselCount(), 8);
  EXPECT_EQ(Since(), noon + 11s);
}

TEST(Mussels, MusselsRechargeAfterAWrongDeviceClockIsCorrected) {
  Keep(8, noon);
  SetDeviceTime(noon + 24h * 1000);
  EXPECT_TRUE(Tracker::UseMussels(3));
  SetDeviceTime(noon);
  EXPECT_EQ(Tracker::GetMusselCount(), 5);
  SetDeviceTime(noon + 17min);
  EXPECT_EQ(Tracker::GetMusselCount(), 7);
}
