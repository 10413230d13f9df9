#include "game/economy/boosts/battle_enhancer_inventory.h"

#include "engine/motion/moves.h"
#include "game/economy/boosts/battle_enhancer_cards.h"
#include "game/player_data/choices.h"
#include "game/player_data/once.h"

void BattleEnhancerInventory::Hide() {
  if (auto panel = _inst.value.Get()) panel->Leave();
}

void BattleEnhancerInventory::OnEnable() {
  DynamicUISingleton::OnEnable();
  if (!Once::EnhancerInfoPlayed) attention = PunchScale(showInfoButton.Get(), {0.2f, 0.2f}, 1, 1, 1).Loops(Forever);
}

void BattleEnhancerInventory::ShowInfo() {
  attention.Kill();
  Once::EnhancerInfoPlayed = true;
  Scale(showInfoButton.Get(), 0, 0.5f);
  InfoPanel->SetActive(true);
  Scale(InfoPanel.Get(), 1, 0.5f).From(Vec2{}).Ease(Ease::OutBack);
}

void BattleEnhancerInventory::HideInfo() {
  Scale(InfoPanel.Get(), 0, 0.5f).Ease(Ease::OutBack);
  Scale(showInfoButton.Get(), 1, 0.5f);
}

void BattleEnhancerLoader::OnEnable() {
  Listen(node->Get<Button>()->click, &BattleEnhancerLoader::Open);
  Listen(*BattleEnhancerLevelPanel::OnEquipStateChangedEvent, &BattleEnhancerLoader::Refresh);
  Refresh();
}

void BattleEnhancerLoader::Refresh() {
  const auto chosen = BattleEnhancerItem::FromInt(SelectedBattleEnhancer());
  icon->picture = chosen.isValid() ? Ref(BattleEnhancerCollection::GetIcon(chosen.enhancerType, false)) : emptyPicture;
  if (levelTxt) levelTxt->text = chosen.isValid() ? "Lv " + std::to_string(chosen.level) : "";
}

void BattleEnhancerDialog::Show(const std::string& title, const std::string& name, const std::string& message,
                                const std::string& yellowTitle, const std::string& grayTitle,
                                std::function<void()> onYellow, std::function<void()> onGray) {
  auto dialog = Instantiate("DynamicUI/BattleEnhancerDialog", nullptr, false)->Get<BattleEnhancerDialog>();
  dialog->titleTxt->text = title;
  dialog->itemNameTxt->text = name;
  dialog->messageTxt->text = message;
  for (auto [button, words, action] : {std::tuple(dialog->yellowButton, yellowTitle, std::move(onYellow)),
                                       std::tuple(dialog->grayButton, grayTitle, std::move(onGray))}) {
    button->node->InChildren<Label>()->text = words;
    button->click.Add(dialog, [dialog, action] {
      dialog->Close();
      if (action) action();
    });
  }
  DialogManager::ShowCustomDialog(dialog->node, {0, 0});
}

SCENE_NAMES(BattleEnhancerInventory, showInfoButton, InfoPanel, ShowInfo, HideInfo)
SCENE_NAMES(BattleEnhancerLoader, icon, levelTxt, emptyPicture)
SCENE_NAMES(BattleEnhancerDialog, titleTxt, itemNameTxt, messageTxt, yellowButton, grayButton)
