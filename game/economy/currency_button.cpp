#include "game/economy/currency_button.h"

#include "engine/motion/moves.h"
#include "engine/ui/button.h"
#include "game/economy/crypto_currency.h"
#include "game/economy/express_mussel_purchase_canvas.h"
#include "game/economy/express_purchase_currency_canvas.h"
#include "game/economy/mvc_mussel_tracker.h"
#include "game/player_data/purse.h"
#include "game/player_data/user_data_dictionary.h"

std::string WithCommas(int amount) {
  std::string digits = std::to_string(amount);
  for (int at = int(digits.size()) - 3; at > (amount < 0); at -= 3) digits.insert(size_t(at), ",");
  return digits;
}

void Hop(Node* count) { Scale(count, 1, 0.4f).Ease(Ease::OutBack).From(Vec2{1.25f, 1.25f}).RealTime(); }

void CurrencyButton::OnCreate() {
  if (auto purse = node->Get<Button>())
    purse->click.Add(this, [this] { ExpressPurchaseCurrencyCanvas::Show(currencyType, false); });
}
void CurrencyButton::OnEnable() {
  Listen(*UserDataDictionary::OnCurrencyChanged, &CurrencyButton::UpdateCountText);
  Listen(*CryptoCurrency::OnCryptoCurrencyChanged, &CurrencyButton::UpdateCountText);
  UpdateCountText();
}

void CurrencyButton::UpdateCountText() {
  const std::string count = WithCommas(Balance(currencyType));
  Label* label = node->InChildren<Label>();
  if (!label->text.empty() && label->text != count) Hop(label->node);
  label->text = count;
}

void MusselCountController::OnCreate() {
  node->Get<Button>()->click.Add(this, [] {
    if (ExpressMusselPurchaseCanvas::IsEnough(MVC_MusselTracker::MAX_MUSSELS))
      DialogManager::Show("LK.Mussels.Full", "LK.Mussels.Why");
  });
}

void MusselCountController::OnEnable() {
  Listen(*UserDataDictionary::OnCurrencyChanged, &MusselCountController::OnMusselChanged);
  Repeat(&MusselCountController::OnTimerChanged, 0, 1);  // they grow back
  OnMusselChanged();
}

void MusselCountController::OnMusselChanged() {
  constexpr int most = MVC_MusselTracker::MAX_MUSSELS;
  const int count = MVC_MusselTracker::MusselCount();
  node->InChildren<Label>()->text = std::to_string(count) + "/" + std::to_string(most);
  node->Find("Face/Plus")->SetActive(count < most);
}

void MusselCountController::OnTimerChanged() {
  const bool full = MVC_MusselTracker::GetMusselCount() >= MVC_MusselTracker::MAX_MUSSELS;
  if (timerTxt) timerTxt->text = full ? "" : MVC_MusselTracker::GetTimeTilNextMussel();
}

SCENE_NAMES(CurrencyButton, currencyType)
SCENE_NAMES(MusselCountController, timerTxt)
