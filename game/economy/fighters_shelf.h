// The shelf of fighters: all that can be bought, one clan at a time, and the chosen one large beside them.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "game/economy/iap_item_ids.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/of_player.h"

class CharacterStore_CelebInfoPanel;
class CharacterStore_PanelController;
class PearlBuyButton;
class ShopBuyButton;
struct CharacterData;

class sceneCharacters : public Component {
public:
  static inline OfPlayer<CharacterNameID> DirectCharacterLink{CharacterNameID::TAKO_CHEF};  // whom it opens with
  static void Open(CharacterNameID id);                                                     // from any other screen

  void InfoButtonClick();  // a guest's photo and words, and back

  void OnStart() override;
  void OnEnable() override;

private:
  void SelectCharacter(CharacterNameID id);
  void RefreshButtons(const CharacterData& fighter);
  void OnPurchased(IAPItemIds id);

  std::vector<Ref<Toggle>> tabs;  // as ShopPanel has them
  Ref<CharacterStore_PanelController> panel;
  Ref<CharacterStore_CelebInfoPanel> celebInfoPanel;
  Ref<Image> defaultCharacters, defaultPower;
  Ref<Label> characterName, defaultName;
  Ref<PearlBuyButton> pearlBuyButton;
  Ref<ShopBuyButton> buyButton;
  Ref<Node> gotIt, celebInfoButton;
  CharacterNameID selected{};

  SCENE_COMPONENT(sceneCharacters, Component)
};

class Character_MainMenuDirectLinkToShop : public Component {  // on a button
public:
  void GoToShop() { sceneCharacters::Open(charNameID); }

  void OnEnable() override { Listen(node->Get<Button>()->click, &Character_MainMenuDirectLinkToShop::GoToShop); }

private:
  CharacterNameID charNameID{};

  SCENE_COMPONENT(Character_MainMenuDirectLinkToShop, Component)
};
