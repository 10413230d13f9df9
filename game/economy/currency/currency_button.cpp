#include "game/economy/currency/currency_button.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "engine/ui/button.h"
#include "game/economy/currency/crypto_currency.h"
#include "game/economy/currency/currency_collection.h"
#include "game/economy/currency/express_purchase_currency_canvas.h"
#include "game/economy/currency/flying_coins.h"
#include "game/player_data/purse.h"
#include "game/player_data/user_data_dictionary.h"

void PulseNumber(Node* count) { Scale(count, 1, 0.4f).Ease(Ease::OutBack).From(Vec2{1.25f, 1.25f}).RealTime(); }

void CurrencyButton::OnCreate() {
  if (auto purse = node->Get<Button>())
    purse->click.Add(this, [this] { ExpressPurchaseCurrencyCanvas::Show(currencyType, false); });
}
void CurrencyButton::OnEnable() {
  Listen(*UserDataDictionary::OnCurrencyChanged, &CurrencyButton::UpdateCountText);
  Listen(*CryptoCurrency::OnCryptoCurrencyChanged, &CurrencyButton::UpdateCountText);
  Listen(*OnReturnToPurchase, &CurrencyButton::ShowChange);
  countAnimation.Kill();
  changed = false;
  ShowAmount(balance = Balance(currencyType));
}

void CurrencyButton::UpdateCountText() {
  const int before = std::exchange(balance, Balance(currencyType));
  if (balance != before) changed = true;
  if (balance < before) ShowChange();
}

void CurrencyButton::OnFrame() {
  const bool covered = DialogManager::IsAnyOpen() && !DialogManager::HasDialog(node);
  if (!covered) ShowChange();
}

void CurrencyButton::ShowChange() {
  if (std::exchange(changed, false)) AnimateToBalance();
}

void CurrencyButton::AnimateToBalance() {
  const int before = shownAmount, after = balance;
  countAnimation.Kill();
  countAnimation = Tween::Over(this, 0.8f, [=, this](float share, int) {
    ShowAmount(before + int(std::lround(double(share) * (after - before))));
  });
  countAnimation.Ease(Ease::OutCubic).RealTime();
  if (after <= before) return PulseNumber(node->InChildren<Label>()->node);
  FlyingCoins::FlyInto(node, CurrencyCollection::Get(currencyType).icon.Get(), std::min(after - before, 8));
  countAnimation.Delay(FlyingCoins::flightSeconds);
}

void CurrencyButton::ShowAmount(int amount) {
  shownAmount = amount;
  node->InChildren<Label>()->text = WithCommas(amount);
}

SCENE_NAMES(CurrencyButton, currencyType)
