// The last known balance of the player's gems. The partner platform keeps the actual account.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"
#include "game/player_data/purse.h"

enum class ZORPEvents;

class CryptoCurrency {
public:
  static inline Global<int>& cryptoCurrency = gemsAtPartner;
  static inline Global<Event<>> OnCryptoCurrencyChanged;

  // Updates the balance each time the player's profile is loaded from the partner platform.
  static void ListenToUserCurrencyChangeEvent();
  static void OnZORPUserStatsChanged(ZORPEvents event);
};
