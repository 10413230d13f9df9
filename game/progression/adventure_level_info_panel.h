// The card of a stage of the adventure: who waits there, what its ink pays, and the ways to play it.
#pragma once
#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/game_mode.h"

namespace DataStructs {
class AdventureGameMode;
}

class AdventureGameModeButton : public Component {  // one way to play it
public:
  GameMode buttonGameMode = GameMode::ADVENTURE_NORMAL;
  Ref<Image> star1Image, star2Image, star3Image, rewardItemImage;
  Ref<Label> rewardDescTxt, nextStarTxt;
  Ref<Node> lockImage, titleBG;  // one of them is shown
  std::string howToOpen;         // text while it is locked

  void OnClick();

  void OnEnable() override;

private:
  void ShowReward();

  Ref<Button> modeBtn;

  SCENE_COMPONENT(AdventureGameModeButton, Component)
};

// "Next star: 22,500"; empty for a puzzle, and when no score brings one.
std::string NextStarOfStage(GameMode mode);

class AdventureLevelInfoPanel : public Component {
public:
  static constexpr int Order = -10;  // sees the back key before the map does

  Ref<Image> bg, stageBG, characterImage, inkMeterImage, fillMeterImage, rewardItemImage;
  Ref<Node> panel, puzzleButton;
  Ref<Button> closeButton;
  Ref<Label> titleTxt, characterName, rewardTxt, costTxt;
  std::function<void()> onClose;  // else the map lies below it

  void ClosePanel();

  void OnEnable() override;
  void OnFrame() override;

private:
  void ShowOpponent();
  void ShowInk();

  int mussels = -1;  // as written

  SCENE_COMPONENT(AdventureLevelInfoPanel, Component)
};
