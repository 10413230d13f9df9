// The map of the adventure: twelve stages on a rope, down to the boss. A stage opens its card.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/character_avatar_controller.h"

namespace DataStructs {
class GameLevel;
}

class AdventureStageSpot : public Component {  // one stage on the map
public:
  Ref<Node> lockMark, puzzleMark, normalMark, exBattleMark;  // each way that can be played has its mark
  Ref<Label> number;
  Ref<Image> ink;  // fills around it
  std::vector<Ref<Image>> stars;
  Ref<CharacterAvatarController> opponent;  // behind the lock
  bool boss = false;                        // who looks up also when it is open
  Ref<Clip> opening;
  Ref<Node> here;  // on all others: the player's face, and that it goes on from there

  void Show(DataStructs::GameLevel& level, bool next);  // next: the one to play now
  void PopUp(float later);
  void DropLock(float later);  // it has just been opened

private:
  void ShowFaces(DataStructs::GameLevel& level, bool next, bool open);

  SCENE_COMPONENT(AdventureStageSpot, Component)
};

class modeScaling : public Component {  // the signs of the ways that can be played pulse in turns
public:
  void OnEnable() override { Start(&modeScaling::Pulse); }

private:
  Routine Pulse();

  std::vector<Ref<Node>> icons;  // each on a button

  SCENE_COMPONENT(modeScaling, Component)
};

class sceneLoadLevels : public Component {
public:
  std::vector<Ref<Button>> stageButton;
  Ref<Node> modePanel;
  Ref<Node> rope;  // is laid from stage to stage

  void StageStatus();
  void OnLevelButton(int level);  // 1 to 12
  void ShowPowerUpExpressPurchase();
  void onTutorialButtonClicked();  // the first lesson again, and back

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void Enter();
  void LayRope();
  Node* Lay(const std::string& picture, Vec2 place);

  Vec2 laidFor;  // the size of the map

  SCENE_COMPONENT(sceneLoadLevels, Component)
};
