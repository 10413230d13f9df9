// The shop: one stall with a shelf for each kind of goods. From a shelf every other one is a touch away; back leads to
// the stall and from there to the title, or to wherever somebody came from who missed something there.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/button.h"
#include "game/foundation/of_player.h"

enum class ShopShelf { Fighters, VIP, Arenas, Specials, Treasure, Boosts, Looks, NoAds, None };
SCENE_ENUM(ShopShelf, Fighters, VIP, Arenas, Specials, Treasure, Boosts, Looks, NoAds, None)

class shopScreen : public Component {
public:
  static inline OfPlayer<ShopShelf> currentShopScreen{ShopShelf::None};  // opened last: it stands out at the stall

  static void Visit(ShopShelf shelf);  // from any other screen, which back leads to again
  static bool JustLeft();              // true once, for the screen that back led to

  void Show(ShopShelf shelf);
  void Back();

  void OnCreate() override;
  void OnStart() override;

private:
  ShopShelf shelf = ShopShelf::None;   // that it opens with
  ShopShelf before = ShopShelf::None;  // where somebody missed something that this shelf has: back leads there
  Ref<Node> stall;                     // the salesman and his counter
  Ref<Node> place;                     // of the open shelf
  std::vector<Ref<Button>> stripes;    // of the awning, as the shelves are numbered

  SCENE_COMPONENT(shopScreen, Component)
};

class ShopLink : public Component {  // on a button: leads to that shelf
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &ShopLink::Follow); }

private:
  void Follow();

  ShopShelf shelf = ShopShelf::None;

  SCENE_COMPONENT(ShopLink, Component)
};
