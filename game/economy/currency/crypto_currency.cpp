#include "game/economy/currency/crypto_currency.h"

#include "game/economy/currency/zorp_client_user.h"

void CryptoCurrency::ListenToUserCurrencyChangeEvent() {
  auto& events = ZORPUser::current().OnEvents;
  auto owner = ZORPLoginListener::Instance();
  events.Clear(owner);
  events.Add(owner, OnZORPUserStatsChanged);
  OnZORPUserStatsChanged(ZORPEvents::ON_USER_PROFILE_CHANGED);
}

void CryptoCurrency::OnZORPUserStatsChanged(ZORPEvents event) {
  if (event != ZORPEvents::ON_USER_PROFILE_CHANGED) return;
  auto& profile = ZORPUser::current().Profile();
  cryptoCurrency = profile ? profile->gems : 0;
  OnCryptoCurrencyChanged->Raise();
}
