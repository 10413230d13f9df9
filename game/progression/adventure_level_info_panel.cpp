#include "game/progression/adventure_level_info_panel.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "engine/ui/touch.h"
#include "game/character_select/mode_selection_script.h"
#include "game/characters/character_asset_loader.h"
#include "game/economy/currency/currency_button.h"
#include "game/economy/mussels/express_mussel_purchase_canvas.h"
#include "game/economy/mussels/mvc_mussel_tracker.h"
#include "game/foundation/battle_scene.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/composite_format.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_info.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/adventure_level_data.h"
#include "game/player_data/adventure_records.h"
#include "game/player_data/character_data.h"

static DataStructs::GameLevel& PlayersLevel() {
  return GetAdventureProgressForCurrentCharacter().GetCurrentLevelData();
}

static void ShowItem(Image& image, eInkUnlockable item) {
  image.picture = item == eInkUnlockable::None ? nullptr : AdventureLevelDataCollection::GetRewardItemSprite(item);
  image.color.a = image.picture ? 1 : 0;
}

// ---- Game modes

std::string NextStarOfStage(GameMode mode) {
  auto settings = AdventureLevelDataCollection::GetCurrentSetting();
  if (!settings || mode == GameMode::ADVENTURE_PUZZLE) return "";
  const int stars = PlayersLevel().GetAdventureGameMode(mode).Stars;
  if (stars == 0) return LanguageManager::GetText("LK.Adv.FirstStar");
  auto score = settings->GetModeSetting(mode, true)->starMapping.ScoreForNextStar(stars);
  return score ? LanguageManager::GetTextFormat("LK.Adv.NextStar", {WithCommas(*score)}) : "";
}

void AdventureGameModeButton::OnEnable() {
  auto level = AdventureLevelDataCollection::GetCurrent();
  if (buttonGameMode == GameMode::ADVENTURE_PUZZLE && level && !level->enablePuzzleMode) return node->SetActive(false);
  auto& record = PlayersLevel().GetAdventureGameMode(buttonGameMode);
  const bool open = record.IsPlayable;
  int star = 0;
  star1Image->node->Parent()->SetActive(open);
  for (auto& image : {star1Image, star2Image, star3Image})
    image->picture = Get<Picture>(record.Stars > star++ ? "Kit/Star" : "Kit/StarEmpty");
  ShowNextStar();
  ShowReward();
  if (!open) rewardDescTxt->text = LanguageManager::GetText(howToOpen);
  rewardItemImage->node->SetActive(open && rewardItemImage->picture);
  lockImage->SetActive(!open);
  titleBG->SetActive(open);
  modeBtn = node->Get<Button>();
  modeBtn->interactable = open;
  Listen(modeBtn->click, &AdventureGameModeButton::OnClick);
  Listen(*OnBattleChosen, &AdventureGameModeButton::ShowNextStar);
}

void AdventureGameModeButton::ShowNextStar() {
  const bool hasOne = PlayersLevel().GetAdventureGameMode(buttonGameMode).Stars > 0;
  nextStarTxt->text = hasOne ? NextStarOfStage(buttonGameMode) : "";
  nextStarTxt->node->SetActive(!nextStarTxt->text.empty());
}

void AdventureGameModeButton::ShowReward() {
  auto settings = AdventureLevelDataCollection::GetCurrentSetting();
  auto mode = settings ? settings->GetModeSetting(buttonGameMode) : std::nullopt;
  if (!mode) return;
  std::vector<std::string> words;
  if (buttonGameMode == GameMode::ADVENTURE_NORMAL) {
    for (const char* number : {"1", "2", "3", "4"})
      words.push_back(LanguageManager::GetText("LK.Adv.rewards.Description" + std::string(number)));
  } else {
    words.push_back(LanguageManager::GetText("LK.Adv.Earn"));
  }
  RewardData reward = mode->reward;
  if (PlayersLevel().GetAdventureGameMode(buttonGameMode).Passed) {  // leave out rewards already paid
    if (buttonGameMode == GameMode::ADVENTURE_NORMAL) reward.description = "{0}";
    if (buttonGameMode == GameMode::ADVENTURE_PUZZLE) reward = {};
  }
  rewardDescTxt->text = CompositeFormat(reward.description, words);
  ShowItem(*rewardItemImage, reward.item);
}

void AdventureGameModeButton::OnClick() {
  GameAudio::PlayButtonSound();
  if (ExpressMusselPurchaseCanvas::HasEnoughOrOffersMore(1)) ModeSelectionScript::loadLevelMap(buttonGameMode);
}

// ---- The card

void AdventureLevelInfoPanel::OnEnable() {
  bg->color = {0, 0, 0, 0.7f};
  Fade(bg.Get(), 0, 0.5f).Backwards();
  puzzleButton->SetActive(true);  // hides itself at a stage without a puzzle
  panel->scale = {1, 1};
  Scale(panel.Get(), 0, 0.5f).Backwards().Ease(Ease::OutBack);
  Listen(closeButton->click, &AdventureLevelInfoPanel::ClosePanel);

  const int number = Character_GlobalInfo::stage_CurrentLevel();
  if (auto stage = GameInfo::stage().GetStageDataByLevelId(number - 1)) {
    stageBG->picture = stage->LoadSmallStageSprite();
    titleTxt->text = LanguageManager::GetTextFormat(
        "LK.Adv.Stage", {std::to_string(number), LanguageManager::GetText(stage->nameTxtID)});
  }
  ShowOpponent();
  ShowInk();
}

void AdventureLevelInfoPanel::OnFrame() {
  if (input->TakeBack()) ClosePanel();
  const int left = MVC_MusselTracker::GetMusselCount();
  if (std::exchange(mussels, left) != left)
    costTxt->text = LanguageManager::GetTextFormat("LK.Adv.Cost", {std::to_string(left)});
}

void AdventureLevelInfoPanel::ShowOpponent() {
  const CharacterNameID opponent = AdventureLevelDataCollection::GetCurrentSetting()->AICharacter;
  Character_GlobalInfo::SetOpponentPlayer(opponent);
  if (auto data = CharacterDataManager::Get(opponent)) characterName->text = data->localizedText().name();
  characterImage->color.a = 0;
  CharacterAssetLoader::Get(opponent, this, [this](CharacterAssetLoader& loader) {
    if (loader.charID != Character_GlobalInfo::GetOpponentPlayer().ID) return;
    characterImage->picture = loader.LoadPose_Dynamic();
    characterImage->color.a = 1;
  });
}

void AdventureLevelInfoPanel::ShowInk() {
  const int ink = PlayersLevel().InkPercentage;
  inkMeterImage->picture = Get<Picture>(ink >= 100 ? "InkMeter/Ink_Meter_Broken_Full" : "InkMeter/Ink_Meter_Empty");
  fillMeterImage->node->SetActive(ink < 100);
  fillMeterImage->fill = float(ink) / 100;
  const RewardData& reward = AdventureLevelDataCollection::GetCurrentSetting()->fullyInkedRewards;
  rewardTxt->text = reward.item == eInkUnlockable::Character
                        ? CompositeFormat(reward.description, {LanguageManager::GetText("LK.Adv.Unclock")})
                        : "x" + WithCommas(reward.quantity);
  ShowItem(*rewardItemImage, reward.item);
}

void AdventureLevelInfoPanel::ClosePanel() {
  GameAudio::PlayButtonSound();
  if (onClose) onClose();
  else node->SetActive(false);
}

SCENE_NAMES(AdventureGameModeButton, buttonGameMode, star1Image, star2Image, star3Image, rewardItemImage, rewardDescTxt,
            nextStarTxt, lockImage, titleBG, howToOpen)
SCENE_NAMES(AdventureLevelInfoPanel, bg, stageBG, characterImage, inkMeterImage, fillMeterImage, rewardItemImage, panel,
            puzzleButton, closeButton, titleTxt, characterName, rewardTxt, costTxt, ClosePanel)
