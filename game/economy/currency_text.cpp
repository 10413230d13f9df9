#include "game/economy/currency_text.h"

#include "engine/ui/button.h"
#include "game/economy/crypto_currency.h"
#include "game/economy/express_mussel_purchase_canvas.h"
#include "game/economy/express_purchase_currency_canvas.h"
#include "game/economy/mvc_mussel_tracker.h"
#include "game/player_data/purse.h"
#include "game/player_data/user_data_dictionary.h"

std::string WithCommas(int amount) {
  std::string digits = std::to_string(amount);
  for (int at = int(digits.size()) - 3; at > 0; at -= 3) digits.insert(size_t(at), ",");
  return digits;
}

void CurrencyText::OnCreate() {
  if (auto purse = node->Get<Button>())
    purse->click.Add(this, [this] { ExpressPurchaseCurrencyCanvas::Show(currency, false); });
}
void CurrencyText::OnEnable() {
  Listen(*UserDataDictionary::OnCurrencyChanged, &CurrencyText::Refresh);
  Listen(*CryptoCurrency::OnCryptoCurrencyChanged, &CurrencyText::Refresh);
  Refresh();
}

void CurrencyText::Refresh() { node->InChildren<Label>()->text = WithCommas(Balance(currency)); }

void MusselText::OnCreate() {
  node->Get<Button>()->click.Add(this, [] {
    if (ExpressMusselPurchaseCanvas::IsEnough(MVC_MusselTracker::MAX_MUSSELS))
      DialogManager::Show("LK.Mussels.Full", "LK.Mussels.Why");
  });
}

void MusselText::Refresh() {
  constexpr int most = MVC_MusselTracker::MAX_MUSSELS;
  int count = MVC_MusselTracker::GetMusselCount();
  node->InChildren<Label>()->text = std::to_string(count) + "/" + std::to_string(most);
  node->Find("Face/Plus")->SetActive(count < most);
  if (timerTxt) timerTxt->text = count < most ? MVC_MusselTracker::GetTimeTilNextMussel() : "";
}

SCENE_NAMES(CurrencyText, currency)
SCENE_NAMES(MusselText, timerTxt)
