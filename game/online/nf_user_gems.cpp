#include "engine/core/log.h"
#include "engine/scene/scene.h"
#include "game/economy/currency/zorp_client_user.h"
#include "game/economy/stakes/public_wager_data.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/online/nf_user.h"

static std::string RetriesLeft(const char* what, int retryCount) {
  return std::string(" ") + what + ": " + std::to_string(retryCount - 1) + " left";
}

ZORPClientUser& NFUser::zorpUser() const { return this == &current() ? ZORPUser::current() : ZORPUser::AIUser(); }

// Ignores an answer that arrives after the match has ended: the room's pool is closed then, and the server returns the
// stakes. Without this check, the player would read about an error, and a late one would end the next match.
template <class Handler> static auto DuringMatch(Handler handle) {
  return [match = Ref(OnlineMatch::Instance()), handle](const auto& answer) {
    if (match && !match->HasEnded()) handle(answer);
  };
}

void NFUser::JoinZORPPool() {
  hasStaked = false;
  if (this == &current()) return RetryJoinZORPPool();
  client.GetAiToken(DuringMatch([this](const ZORPLoginResponseData& token) {
    if (token.success()) zorpUser().SetToken(token.access_token, token.token_type);
    zorpUser().GetUserProfile(DuringMatch([this](auto* profile) {
      if (profile) return RetryJoinZORPPool();
      OnJoinPoolFail(std::string(debugUserId) + " Cannot Get User profile from ZORP", {});
    }));
  }));
}

// Gets the match's pool, joins it, pays the stake and reports the payment to the game server. Each step is retried.
void NFUser::RetryJoinZORPPool() {
  RetryGetRoomInfo(10, [this](int poolId) {
    RetryJoinPool(5, poolId, [this, poolId] {
      zorpUser().GetUserProfile(DuringMatch([this, poolId](auto* profile) {
        originGemsBeforeJoinPool = profile ? profile->gems : 0;  // the player may have spent gems on another device
        RetryAddGem(5, poolId, PublicWagerData::GetSelectedWagerData().m_wager, [this](int stake) {
          RetryPostPoolUserId(5, stake, [this] {
            hasStaked = true;
            zorpUser().GetUserProfile();
          });
        });
      }));
    });
  });
}

// True if this is the room of the current match. In a match against a bot, the bot has to be in the room already: until
// then, another player may be its guest, and could win the stake.
static bool IsPlayedIn(const std::string& room) {
  auto& opponent = OnlineMatch::IsBotMatch() ? NFUser::AIUser() : NFUser::current();
  auto& seat = opponent.clientUser().currentRoom;
  return seat && seat->room == room;
}

void NFUser::RetryGetRoomInfo(int retryCount, std::function<void(int poolId)> done) {
  client.GetAdditionalRoomInfo(DuringMatch([=, this](const NFResponseAdditionalRoomInfo& answer) {
    if (answer.success() && answer.poolid != 0 && IsPlayedIn(answer.room)) return done(answer.poolid);
    if (retryCount <= 0) return OnJoinPoolFail(debugUserId + (" Get room info fail: " + answer.message), answer);
    LogInfo(debugUserId + RetriesLeft("RetryGetRoomInfo", retryCount));
    RetryGetRoomInfo(retryCount - 1, done);
  }));
}

void NFUser::RetryJoinPool(int retryCount, int poolId, Callback done) {
  auto onJoined = [=, this](const JoinedPoolData& answer) {
    if (answer.success() && answer.pooluserid != 0) return done();
    if (retryCount <= 0) return OnJoinPoolFail(debugUserId + (" Join Pool fail: " + answer.message), answer);
    LogInfo(debugUserId + RetriesLeft("RetryJoinPool", retryCount));
    RetryJoinPool(retryCount - 1, poolId, done);
  };
  zorpUser().JoinPool(poolId, 0, DuringMatch(onJoined));
}

void NFUser::RetryAddGem(int retryCount, int poolId, int wager, std::function<void(int poolUserId)> done) {
  auto onProfile = [=, this](auto* profile) {  // the payment may have worked although the response was lost
    if (profile && profile->gems < originGemsBeforeJoinPool) return done(zorpUser().poolData.pooluserid);
    RetryAddGem(retryCount - 1, poolId, wager, done);
  };
  auto onPaid = [=, this](const JoinedPoolData& answer) {
    if (answer.success() && answer.usablegems > 0) return done(answer.pooluserid);
    if (retryCount <= 0) return OnJoinPoolFail(debugUserId + (" Add Gem fail: " + answer.message), answer);
    LogInfo(debugUserId + RetriesLeft("RetryAddGem", retryCount));
    zorpUser().GetUserProfile(DuringMatch(onProfile));
  };
  zorpUser().AddGems(poolId, wager, DuringMatch(onPaid));
}

void NFUser::RetryPostPoolUserId(int retryCount, int poolUserId, Callback done) {
  auto onPosted = [=, this](const IResponse& answer) {
    if (answer.success()) {
      LogInfo(std::string(debugUserId) + " Setup ZORP BET DONE");
      return done();
    }
    if (retryCount <= 0) return OnJoinPoolFail(debugUserId + (" Post pool user fail" + answer.message), answer);
    LogInfo(debugUserId + RetriesLeft("RetryPostPoolUserId", retryCount));
    RetryPostPoolUserId(retryCount - 1, poolUserId, done);
  };
  client.PostPoolUserId(poolUserId, DuringMatch(onPosted));
}

void NFUser::DialogError(const std::string& message, const IResponse& answer) {
  LogError(message + " " + ToJson(answer));
}

void NFUser::OnJoinPoolFail(const std::string& message, const IResponse& answer) {
  DialogError(message, answer);
  RetryPostGameResult(3, Model::GameResult::NA, [this] { client.DeleteRoom(); });
  QuitGameToLobbyAndShowError();
}

void NFUser::QuitGameToLobbyAndShowError() {
  if (!std::exchange(canShowZORPError.value, false)) return;
  auto tell = [] {
    canShowZORPError = true;
    const WagerData& wager = PublicWagerData::GetSelectedWagerData();
    if (!current().hasStaked && !wager.HasUserGotEnoughCurrency()) {
      wager.OfferCurrency();  // the player has spent the gems on another device
    } else {
      DialogManager::Show("LK.Anerror",
                          LanguageManager::GetTextFormat("LK.ErrorContactMsg", {"<color=#C4470A>", "</color>"}),
                          "LK.MenuTitle.Ads.Error.Close");
    }
    auto match = OnlineMatch::Instance();
    if (match && !match->isShuttingDown()) match->ShutdownNetwork();
    else AsyncSceneLoader::Load(ActiveScene());
  };
  MainThreadDispatcher::Invoke(tell, 3);
}

void NFUser::CheckZORPGemsChangedAfterDelay(float delay, int direction) {
  if (!Character_GlobalInfo::PlaysForGems()) return;
  auto check = [this, direction, againstBot = OnlineMatch::IsBotMatch()](const ZORPUserProfile* profile) {
    if (!profile) return;
    const int before = originGemsBeforeJoinPool, now = profile->gems;
    const bool matched = (now > before) - (now < before) == direction;
    const std::string message = profile->displayname + "'s Gem " + (matched ? "matched: " : "Not matched: ") +
                                std::to_string(before) + " -> " + std::to_string(now);
    if (matched) return LogInfo(message);
    if (now == before && againstBot) {  // bots pay out a limited number of gems per day
      DialogManager::Show("LK.Gems.Title", "LK.Gems.NoneLeft");
      return;
    }
    LogError(message);
    QuitGameToLobbyAndShowError();
  };
  MainThreadDispatcher::Invoke(
      [self = weak_from_this(), check] {
        if (auto user = self.lock()) user->zorpUser().GetUserProfile(check);
      },
      delay);
}
