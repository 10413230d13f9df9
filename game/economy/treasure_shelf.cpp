#include "game/economy/treasure_shelf.h"

#include "game/economy/flying_coins.h"
#include "game/economy/till.h"

void GoodsCard::OnStart() {
  const Goods goods = Goods::Of(product);
  goodsName->text = goods.name;
  picture->picture = goods.picture;
  buyButton->SetItem(product);
  buyButton->OnPurcahseSuccessEvent.Add(this, [this] { FlyingCoins::NextStartAt(picture->node); });
}

void sceneGetPearl::OnStart() {
  if (std::exchange(*showShellPanelAsDefault, false)) shellToggle->Set(true);
}

SCENE_NAMES(GoodsCard, product, goodsName, picture, buyButton)
SCENE_NAMES(sceneGetPearl, pearlToggle, shellToggle)
