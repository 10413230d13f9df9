// The shop: a start page, and a page for each kind of item. The back button leads from a page to the start page and
// then to the title screen, or straight back to the screen that opened the page.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/button.h"
#include "game/foundation/player_global.h"

enum class ShopPage { Fighters, VIP, Arenas, Specials, Treasure, Boosts, Looks, NoAds, None };
SCENE_ENUM(ShopPage, Fighters, VIP, Arenas, Specials, Treasure, Boosts, Looks, NoAds, None)

class shopScreen : public Component {
public:
  static inline PlayerGlobal<ShopPage> currentShopScreen{ShopPage::VIP};  // the last opened page

  static void Visit(ShopPage page);  // opens a page from another screen, to which the back button returns
  static bool HasJustReturned();     // true once, after the player has returned from the shop

  void Show(ShopPage page);
  void Back();

  void OnCreate() override;
  void OnStart() override;

private:
  ShopPage page = ShopPage::None;          // the open page
  ShopPage previousPage = ShopPage::None;  // the page whose link opened `page`, if any; the back button returns to it
  Ref<Node> startPage;
  Ref<Node> pageParent;
  std::vector<Ref<Button>> pageButtons;  // in the order of ShopPage

  SCENE_COMPONENT(shopScreen, Component)
};

class ShopLink : public Component {  // on a button: opens a page of the shop
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &ShopLink::OpenPage); }

private:
  void OpenPage();

  ShopPage page = ShopPage::None;

  SCENE_COMPONENT(ShopLink, Component)
};
