#include "game/economy/adverts/ad_colony_controller.h"

#include "engine/core/testing.h"
#include "game/network/nf_server_time.h"
#include "services/adverts/local_adverts.h"

TEST(AdColonyController, OnlyThreeRewardedVideosPlayEachDayEvenIfTheDateIsSetBack) {
  auto day = [](const char* date) { NFServerTime::SetFromServerTimeString(std::string(date) + " - 10:00:00"); };
  auto watchAll = [] {
    int seen = 0;
    for (RunFrames(200, 0.2f); AdColonyController::isReady() && seen < 9; RunFrames(2))
      AdColonyController::PlayAd([&] { seen++; });
    return seen;
  };
  day("01.03.2030");
  AdColonyController::Use(
      {std::make_shared<LocalVideos>([](auto ended) { ended(true); }, [] { return NFServerTime::GetUTC(); })});
  EXPECT_EQ(watchAll(), 3);
  for (auto [date, videos] : {std::pair("02.03.2030", 3), {"01.03.2030", 0}, {"02.03.2030", 0}}) {
    day(date);
    for (int i = 0; i < 200; i++) AdColonyController::Init(), RunFrames(1, 0.2f);
    EXPECT_EQ(watchAll(), videos) << date;
  }
}
