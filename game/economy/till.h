// The fair's own till: it takes pearls and shells for what the store sells, and says so.
#pragma once
#include <functional>
#include <memory>

#include "engine/ui/image.h"
#include "game/economy/iap_item_ids.h"
#include "game/foundation/dynamic_panel.h"
#include "services/store/local_store.h"

std::unique_ptr<LocalStore> OpenTill();  // with the prices of content/NetworkDataCollection/StorePrices.json

struct Goods {  // how a product is shown
  std::string name;
  Ref<Picture> picture;
  static Goods Of(IAPItemIds id);
};

class Clip;

class TillPanel : public DynamicUISingleton<TillPanel> {
public:
  using Answer = std::function<bool(bool yes)>;
  static void Ask(IAPItemIds id, const LocalStore::Cost& cost, Answer answer);

  void OnBuy();
  void Close() override;

private:
  Routine Pay();

  Ref<Label> product, price, note;
  Ref<Image> goods, coin;
  Ref<Button> buyButton;
  Ref<Clip> bell;
  Ref<Node> counting;    // while it rings up
  float seconds = 0.6f;  // that this takes
  Answer answer;

  SCENE_COMPONENT(TillPanel, DynamicUISingleton<TillPanel>)
};
