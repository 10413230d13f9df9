#include "game/battle_model/view/view_side_switcher.h"

#include "engine/core/clock.h"
#include "game/battle_model/model/model_constants.h"
#include "game/battle_model/model/model_core.h"
#include "game/battle_model/view/battle_pictures.h"
#include "game/player_data/cosmetics.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

using Model::BubbleTypes;
using Model::Model_Player;
using Model::Player;
using namespace Model::Model_Constants;

static int ChosenSwitcher(const Model_Player& player) {  // 0: the plain switcher
  const GameMode mode = player.model.gameMode;
  if (player.ID == Player::Two && IsOnline(mode)) return CloudOpponent::current().switcherID;
  if (player.ID == Player::Two && IsAdventure(mode)) return 0;
  return UserDataDictionary::Settings().SelectedSwitcher;
}

void View_SideSwitcher::ShowSwitcherPicture(const Model_Player& player) {
  Switcher->node->SetActive(player.model.gameMode != GameMode::ADVENTURE_PUZZLE);
  Switcher->picture =
      SwitcherCollection::instance().GetSwitcherSpriteByID(ChosenSwitcher(player), player.AttackLevel + 1);
}

void View_SideSwitcher::SyncSwitcher(const Model_Player& player) {
  auto place = [](Image& image) -> Vec2& { return image.node->rect->position; };
  if (!std::exchange(switcherMeasured, true)) {
    ActiveBubblePosition = place(*ActiveBubble);
    InActiveBubblePosition = place(*InActiveBubble);
    ActiveBubbleScale = ActiveBubble->node->scale;
    InActiveBubbleScale = InActiveBubble->node->scale;
  }
  // After a switch, the loaded and the spare bubble glide from each other's place to their own.
  const float t = std::clamp(1 - player.SwitchingTime / SwitchBubbleTime, 0.0f, 1.0f);
  place(*InActiveBubble) = Lerp(ActiveBubblePosition, InActiveBubblePosition, t);
  place(*ActiveBubble) = Lerp(InActiveBubblePosition, ActiveBubblePosition, t);
  InActiveBubble->node->scale = Lerp(ActiveBubbleScale, InActiveBubbleScale, t);
  ActiveBubble->node->scale = Lerp(InActiveBubbleScale, ActiveBubbleScale, t);
  SwitcherSpecialBubbleAnimation(*ActiveBubble, player.LoadedBubble);
  SwitcherSpecialBubbleAnimation(*InActiveBubble, player.SpareBubble);
}

void View_SideSwitcher::SwitcherSpecialBubbleAnimation(Image& image, BubbleTypes type) {
  if (type == BubbleTypes::NA) return;
  image.picture = BattlePictures::Bubble(type);
  switch (type) {
    case BubbleTypes::Rainbow:
    case BubbleTypes::Eraser:
    case BubbleTypes::Virus:
    case BubbleTypes::RainbowTransformer: image.node->angle += SwitcherBubbleRotation[2] * now.delta; break;
    case BubbleTypes::Stunner:  // flips from side to side
      image.node->angle = 0;
      currentStunnerFlipValue -= now.delta;
      if (currentStunnerFlipValue < -StunnerBubbleFlipTime) currentStunnerFlipValue = StunnerBubbleFlipTime;
      if (currentStunnerFlipValue < 0) image.node->scale.x = -image.node->scale.x;
      break;
    default: image.node->angle = 0;
  }
}
