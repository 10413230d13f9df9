#include "game/economy/shop/currency_page.h"

#include "game/economy/currency/express_purchase_currency_canvas.h"
#include "game/economy/currency/flying_coins.h"
#include "game/economy/purchases/store_confirm_panel.h"
#include "game/economy/shop/shop_screen.h"

SET_HOOK(ExpressPurchaseCurrencyCanvas::visitShop, [](Currency currency) {
  sceneGetPearl::showShellPanelAsDefault = currency == Currency::SHELL;
  shopScreen::Visit(ShopPage::Treasure);
})

void ProductCard::OnStart() {
  const ProductInfo info = ProductInfo::Of(product);
  productName->text = info.name;
  picture->picture = info.picture;
  buyButton->SetItem(product);
  buyButton->OnPurcahseSuccessEvent.Add(this, [this] { FlyingCoins::SetNextStart(picture->node); });
}

void sceneGetPearl::OnStart() {
  if (std::exchange(*showShellPanelAsDefault, false)) shellToggle->Set(true);
}

SCENE_NAMES(ProductCard, product, productName, picture, buyButton)
SCENE_NAMES(sceneGetPearl, pearlToggle, shellToggle)
