// The shelf of fighters: all that can be bought, one clan at a time, and the chosen one large beside them.
#pragma once
#include "engine/core/global.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "game/economy/iap_item_ids.h"
#include "game/foundation/character_name_id.h"

struct CharacterData;
class PearlBuyButton;
class ShopBuyButton;

enum class ShopPanel { IKA, TAKO, GUESTCELEB };

class CharacterStore_Controller : public Component {  // one of them, on a card
public:
  CharacterNameID charNameID{};

  void Setup(CharacterNameID id);
  void Refresh();
  void SetChosen(bool chosen);

  void OnEnable() override;
  void OnFrame() override;

private:
  void OnPurchased(IAPItemIds) { Refresh(); }

  Ref<Image> face, coin;
  Ref<Label> nameTxt, priceTxt, pearlTxt, shellTxt;
  Ref<Node> GOT_IT, lent, chosenMark, promoGroup, pearlIcon, shellIcon;

  SCENE_COMPONENT(CharacterStore_Controller, Component)
};

class sceneCharacters : public Component {
public:
  static inline Global<CharacterNameID> DirectCharacterLink{CharacterNameID::TAKO_CHEF};  // whom it opens with
  static void Open(CharacterNameID id);                                                   // from any other screen

  void InfoButtonClick();  // a guest's photo and words, and back

  void OnStart() override;
  void OnEnable() override;

private:
  void ShowPanel(ShopPanel panel, CharacterNameID chosen);
  void SelectCharacter(CharacterNameID id);
  void RefreshButtons(const CharacterData& fighter);
  void OnPurchased(IAPItemIds id);

  std::vector<Ref<Toggle>> tabs;  // as ShopPanel has them
  Ref<Node> grid;
  Ref<Template> cellTemplate;
  Ref<Image> defaultCharacters, defaultPower, photo;
  Ref<Label> characterName, defaultName, panelText;
  Ref<PearlBuyButton> pearlBuyButton;
  Ref<ShopBuyButton> buyButton;
  Ref<Node> gotIt, celebInfoButton, celebInfoPanel;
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
