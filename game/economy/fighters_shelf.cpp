#include "game/economy/fighters_shelf.h"

#include "engine/motion/moves.h"
#include "engine/ui/scroll_view.h"
#include "game/characters/character_asset_loader.h"
#include "game/economy/currency_collection.h"
#include "game/economy/iap_character_promo_gift.h"
#include "game/economy/in_app_purchase.h"
#include "game/economy/shop_buy_button.h"
#include "game/economy/shop_screen.h"
#include "game/economy/soft_currency_buy_button.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/character_data.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

// What a membership lends is still for sale: it goes back one day.
static bool Owned(CharacterNameID id) { return UserDataDictionary::Items().OwnsCharacter(id); }
static bool InStore(const CharacterData& fighter) { return fighter.unlockType == CharacterUnlockType::IN_APP_PURCHASE; }

// ---- One card

void CharacterStore_Controller::Setup(CharacterNameID id) {
  charNameID = id;
  face->picture = Ref(Get<Picture>("Avatars/" + NameOf(id) + "_Specific_Face_A"));
  nameTxt->text = CharacterLocalization(id).name();
  Refresh();
}

void CharacterStore_Controller::Refresh() {
  if (!face->picture) return;
  const CharacterData& fighter = *CharacterDataManager::Get(charNameID);
  const bool owned = Owned(charNameID);
  GOT_IT->SetActive(owned);
  coin->node->SetActive(!owned);
  const auto price = InAppPurchase::PriceOf(IAPItemIds(fighter.iapId));
  const Currency currency =
      InStore(fighter) ? ValueOf<Currency>(price.coin).value_or(Currency::SHELL) : fighter.virtualCurrency;
  coin->picture = CurrencyCollection::Get(currency).icon;
  priceTxt->text = owned ? "LK.Shop.Yours" : InStore(fighter) ? price.text : std::to_string(fighter.virtualPrice);
  priceTxt->color = owned ? Color::Hex(0x7FF0A0FF) : Color::Hex(0xFFE9A8FF);

  const auto gift = IAPCharacterPromoGift::Get(charNameID);
  promoGroup->SetActive(!owned && gift.isActive());
  for (auto [icon, words, amount] : {std::tuple(pearlIcon, pearlTxt, gift.pearl), {shellIcon, shellTxt, gift.shell}}) {
    icon->SetActive(amount > 0);
    words->node->SetActive(amount > 0);
    words->text = gift.hasBoth() ? CharacterPromoGiftData::ShortNumString(amount) : std::to_string(amount);
  }
}

void CharacterStore_Controller::OnFrame() {
  lent->SetActive(!Owned(charNameID) && !UserDataDictionary::Items().IsCharacterLocked(charNameID));
}

void CharacterStore_Controller::SetChosen(bool chosen) { chosenMark->SetActive(chosen); }

void CharacterStore_Controller::OnEnable() {
  Listen(*InAppPurchase::OnPurchaseSuccess, &CharacterStore_Controller::OnPurchased);
  Listen(*IAPCharacterPromoGift::CharacterPromoGiftUpdateEvent, &CharacterStore_Controller::Refresh);
}

// ---- The shelf

void sceneCharacters::Open(CharacterNameID id) {
  DirectCharacterLink = id;
  shopScreen::Visit(ShopShelf::Fighters);
}

static ShopPanel PanelOf(const CharacterData& fighter) {
  const CharacterClan clan = fighter.clan();
  if (fighter.realPersonCharacter || (clan != CharacterClan::IKA && clan != CharacterClan::TAKO))
    return ShopPanel::GUESTCELEB;
  return clan == CharacterClan::IKA ? ShopPanel::IKA : ShopPanel::TAKO;
}

void sceneCharacters::OnStart() {
  IAPCharacterPromoGift::CheckPromoGift(false);
  for (size_t at = 0; at < tabs.size(); at++)
    tabs[at]->changed.Add(this, [this, at](bool on) {
      if (on) ShowPanel(ShopPanel(at), CharacterNameID::UNKNOWN);
    });
  const CharacterNameID wanted = DirectCharacterLink;
  const ShopPanel panel = PanelOf(*CharacterDataManager::Get(wanted));
  tabs[size_t(panel)]->SetSilently(true);
  ShowPanel(panel, wanted);
}

void sceneCharacters::OnEnable() { Listen(*InAppPurchase::OnPurchaseSuccess, &sceneCharacters::OnPurchased); }

void sceneCharacters::ShowPanel(ShopPanel panel, CharacterNameID chosen) {
  auto sold = CharacterDataManager::FindAll(
      [panel](auto& one) { return one.iapId && !CharacterHelper::IsHidden(one.characterId) && PanelOf(one) == panel; });
  if (panel == ShopPanel::GUESTCELEB) std::ranges::stable_sort(sold, std::greater(), &CharacterData::inStorePriority);
  else std::ranges::stable_sort(sold, {}, [](auto one) { return CharNameIDConverter::StageOrder(one->characterId); });

  for (Node* old : grid->Children()) Destroy(old);
  for (auto fighter : sold) {
    Node* cell = cellTemplate->Copy(grid.Get());
    const CharacterNameID id = fighter->characterId;
    cell->name = NameOf(id);
    cell->Get<CharacterStore_Controller>()->Setup(id);
    cell->Get<Button>()->click.Add(this, [this, id] {
      GameAudio::PlayButtonSound();
      SelectCharacter(id);
    });
  }
  if (sold.empty()) return;
  auto there = std::ranges::find(sold, chosen, &CharacterData::characterId);
  const size_t at = there == sold.end() ? 0 : size_t(there - sold.begin());
  auto list = grid->Parent()->Get<ScrollView>();
  list->SetPosition({0, 1});
  list->ShowChild(grid->Children()[at]);
  SelectCharacter(sold[at]->characterId);
}

void sceneCharacters::SelectCharacter(CharacterNameID id) {
  selected = DirectCharacterLink = id;
  for (Node* cell : grid->Children()) {
    auto card = cell->Get<CharacterStore_Controller>();
    card->SetChosen(card->charNameID == id);
  }
  const CharacterData& fighter = *CharacterDataManager::Get(id);
  const CharacterLocalization words(id);
  characterName->text = words.name();
  defaultName->text = words.nickName();
  panelText->text = words.characterDescription();
  defaultPower->picture = Ref(CharacterAssetLoader::LoadResource_CharacterStatType(id, true));
  celebInfoButton->SetActive(fighter.realPersonCharacter);
  celebInfoPanel->SetActive(false);
  defaultCharacters->color.a = 0;
  CharacterAssetLoader::Get(id, this, [this](CharacterAssetLoader& loader) {
    if (loader.charID != selected) return;
    defaultCharacters->picture = Ref(loader.LoadPose_Dynamic());
    photo->picture = Ref(loader.LoadAvatar_Photo());
    Fade(defaultCharacters.Get(), 1, 0.3f);
    Scale(defaultCharacters->node, 1, 0.3f).Ease(Ease::OutBack).From(Vec2{0.8f, 0.8f});
  });
  RefreshButtons(fighter);
}

void sceneCharacters::RefreshButtons(const CharacterData& fighter) {
  const bool owned = Owned(fighter.characterId), inStore = InStore(fighter);
  gotIt->SetActive(owned);
  buyButton->node->SetActive(!owned && inStore);
  pearlBuyButton->node->SetActive(!owned && !inStore);
  if (inStore) buyButton->SetItem(IAPItemIds(fighter.iapId));
  else
    pearlBuyButton->Setup(fighter.localizedText().name(), IAPItemIds(fighter.iapId), fighter.virtualPrice,
                          fighter.virtualCurrency);
}

void sceneCharacters::OnPurchased(IAPItemIds) {
  if (selected != CharacterNameID()) RefreshButtons(*CharacterDataManager::Get(selected));
}

void sceneCharacters::InfoButtonClick() {
  GameAudio::PlayButtonSound();
  celebInfoPanel->SetActive(!celebInfoPanel->Active());
}

SCENE_NAMES(CharacterStore_Controller, charNameID, face, coin, nameTxt, priceTxt, pearlTxt, shellTxt, GOT_IT, lent,
            chosenMark, promoGroup, pearlIcon, shellIcon)
SCENE_NAMES(sceneCharacters, tabs, grid, cellTemplate, defaultCharacters, defaultPower, photo, characterName,
            defaultName, panelText, pearlBuyButton, buyButton, gotIt, celebInfoButton, celebInfoPanel, InfoButtonClick)
SCENE_NAMES(Character_MainMenuDirectLinkToShop, charNameID)
