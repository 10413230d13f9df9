// The shop: a start page, and a page for each kind of item. The back button leads from a page to the start page and
// then to the title screen, or straight back to the screen that opened the page.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/button.h"
#include "game/foundation/of_player.h"

enum class ShopPage { Fighters, VIP, Arenas, Specials, Treasure, Boosts, Looks, NoAds, None };
SCENE_ENUM(ShopPage, Fighters, VIP, Arenas, Specials, Treasure, Boosts, Looks, NoAds, None)

class shopScreen : public Component {
public:
  static inline OfPlayer<ShopPage> currentShopScreen{ShopPage::VIP};  // last one opened, highlighted on the start page

  static void Visit(ShopPage page);  // opens a page from another screen, to which the back button returns
  static bool HasJustReturned();     // true once, on the screen to which the player returned

  void Show(ShopPage page);
  void Back();

  void OnCreate() override;
  void OnStart() override;

private:
  ShopPage page = ShopPage::None;          // the open one, or the one to open first
  ShopPage previousPage = ShopPage::None;  // the page that led to this one, for the back button
  Ref<Node> startPage;
  Ref<Node> pageParent;                    // parent of the open page
  std::vector<Ref<Button>> pageButtons;    // the buttons for the pages, in the order of ShopPage

  SCENE_COMPONENT(shopScreen, Component)
};

class ShopLink : public Component {  // on a button that opens a page
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &ShopLink::Follow); }

private:
  void Follow();

  ShopPage page = ShopPage::None;

  SCENE_COMPONENT(ShopLink, Component)
};
