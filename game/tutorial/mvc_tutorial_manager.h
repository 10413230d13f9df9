// The lesson in a battle: stages of parts, one after the other. Each part deals both boards, says in a sentence what to
// do and waits until the player has done it. It lies in every battle and leaves those that are no lesson.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/model/match_setup.h"

class MVCTutorialPart : public Component {
public:
  enum class Goal {
    Shoot,      // at any ring
    Pop,        // three or more at once
    ClearRing,  // the one that `lane` leads to
    Super,
  };

  static inline Global<Ref<MVCTutorialPart>> CurrentTutorialPart;

  std::string words;
  Goal goal = Goal::Shoot;
  Model::AimTarget lane = Model::AimTarget::Top_OuterRing;  // where the finger points
  Model::BubbleTypes wrongBubble = Model::BubbleTypes::NA;  // loaded first, so that it has to be exchanged
  Model::JSONGridData own, theirs;                          // the boards; one without rings stays as it is
  float settleTime = 1.4f;                                  // seconds to enjoy what was done

  bool isFinished = false;
  bool WantsExchange() const;  // the spare bubble is the right one
  bool WantsClam() const;      // the super waits to be taken

  Routine PlayPart();

  void OnEnable() override;
  void OnFrame() override;

private:
  void Deal();
  void HandOutBubbles();
  void OnPlayerShot(float gameTime, Model::Player who, Model::AimTarget aim, Model::BubbleTypes shot,
                    Model::BubbleTypes loaded, Model::BubbleTypes spare, bool sendOverNetwork);
  void OnComboPop(Model::PlayerMessage message);

  bool needsBubbles = false;

  SCENE_COMPONENT(MVCTutorialPart, Component)
};
SCENE_ENUM(MVCTutorialPart::Goal, Shoot, Pop, ClearRing, Super)

class MVCTutorialStage : public Component {
public:
  std::vector<Ref<MVCTutorialPart>> TutorialParts;

  Routine PlayStage();

  SCENE_COMPONENT(MVCTutorialStage, Component)
};

class MVCTutorialManager : public Component {
public:
  static MVCTutorialManager* Instance();  // null in any other battle

  Ref<Label> DemoText;
  std::vector<Ref<Image>> steps;  // one for each part
  Ref<Picture> stepReached;
  std::vector<Ref<Node>> notNeeded;  // of the battle's head-up display
  std::vector<Ref<MVCTutorialStage>> BasicTutorial;

  void Say(const std::string& words);
  void Praise();
  void Finish();  // the skip button, and the end of the match

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

private:
  Routine DoTutorial();

  size_t stepsDone = 0;

  SCENE_COMPONENT(MVCTutorialManager, Component)
};
