// The game's own store, used when no other store is set. It sells products for pearls and shells, after a confirmation.
#pragma once
#include <functional>
#include <memory>

#include "engine/ui/image.h"
#include "game/economy/purchases/iap_item_ids.h"
#include "game/foundation/dynamic_panel.h"
#include "services/store/local_store.h"

std::unique_ptr<LocalStore> OpenLocalStore();  // prices: content/NetworkDataCollection/StorePrices.json

struct ProductInfo {  // a product's name and picture
  std::string name;
  Ref<Picture> picture;
  static ProductInfo Of(IAPItemIds id);
};

class Clip;

class StoreConfirmPanel : public DynamicUISingleton<StoreConfirmPanel> {
public:
  using Answer = std::function<bool(bool yes)>;
  static void Confirm(IAPItemIds id, const LocalStore::Cost& cost, Answer answer);

  void OnBuy();
  void Close() override;

private:
  Routine Pay();

  Ref<Label> product, duration, price, note;
  Ref<Image> itemPicture, coin;
  Ref<Button> buyButton;
  Ref<Clip> paidSound;
  Ref<Node> progress;    // shown after the player has pressed the buy button, before the payment
  float seconds = 0.6f;  // how long `progress` is shown
  Answer answer;

  SCENE_COMPONENT(StoreConfirmPanel, DynamicUISingleton<StoreConfirmPanel>)
};
