// The player's gems, which a partner keeps: what was last heard of them.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"
#include "game/player_data/purse.h"

enum class ZORPEvents;

class CryptoCurrency {
public:
  static inline Global<int>& cryptoCurrency = gemsAtPartner;
  static inline Global<Event<>> OnCryptoCurrencyChanged;

  static void ListenToUserCurrencyChangeEvent();  // from now on it follows the partner's profile
  static void OnZORPUserStatsChanged(ZORPEvents event);
};
