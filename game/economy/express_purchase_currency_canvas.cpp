#include "game/economy/express_purchase_currency_canvas.h"

#include "engine/app/browser.h"
#include "game/player_data/firebase_remote_config.h"

void ExpressPurchaseCurrencyCanvas::Show(Currency currency) {
  if (currency == Currency::CRYPTO_CURRENCY) {  // sold by a partner, whose page the operators set
    OpenInBrowser(FirebaseRemoteConfig::GetString("ZORP_ShopUrl", ""));
    return;
  }
  bool pearls = currency == Currency::PEARL;
  auto panel = instance();
  panel->message1->text = pearls ? "YOU DONT HAVE ENOUGH PEARLS FOR THIS" : "YOU DONT HAVE ENOUGH SHELLS FOR THIS";
  panel->message2->text = pearls ? "TOP UP PEARLS NOW" : "TOP UP SHELLS NOW";
  panel->pearlsPanel->SetActive(pearls);
  panel->shellsPanel->SetActive(!pearls);
  DialogManager::ShowCustomDialog(panel->node, {0, 0});
}

SCENE_NAMES(ExpressPurchaseCurrencyCanvas, message1, message2, pearlsPanel, shellsPanel)
