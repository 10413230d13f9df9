// The player's gems, which a partner keeps: what was last heard of them.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"

enum class ZORPEvents;

class CryptoCurrency {
public:
  static inline Global<int> cryptoCurrency{0};
  static inline Global<Event<>> OnCryptoCurrencyChanged;

  static void ListenToUserCurrencyChangeEvent();  // from now on it follows the partner's profile
  static void OnZORPUserStatsChanged(ZORPEvents event);
};
