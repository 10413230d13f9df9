// The lesson in today's battle: stages of parts, one after the other, as Battle/Lesson.xml lists them. A part says in a
// sentence what to do and waits until it is done; or for some time, or for a button. Another lesson is another file.
// It lies in every battle and leaves those that are no lesson.
#pragma once
#include "engine/graphics/effects/overlay.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/model/match_setup.h"

class MVCTutorialPart : public Component {
public:
  enum class Goal {
    None,       // the button, or `WaitTime`
    Shoot,      // at any ring
    Trash,      // a bubble away
    Pop,        // three or more at once
    ClearRing,  // the one that `lane` leads to
    ClearBoard,
  };

  static inline Global<Ref<MVCTutorialPart>> CurrentTutorialPart;

  // How it begins
  bool ShowFlash = false;
  bool ShowDemoText = true, ShowNowYouTryButton = false;
  std::string words;
  bool ResetModel = false;  // a new battle between these:
  CharacterNameID HumanPlayer = CharacterNameID::TAKO_HERO, CPUPlayer = CharacterNameID::SPECIAL_UFA;
  Model::JSONGridData own, theirs;                          // the boards; one without rings stays as it is
  Model::BubbleTypes wrongBubble = Model::BubbleTypes::NA;  // loaded first, so that it has to be exchanged
  bool bringsSuper = false;                                 // then no other bubble fits

  // How it ends
  float WaitTime = 0;  // seconds; with none it waits for the player
  Goal goal = Goal::None;
  Model::AimTarget lane = Model::AimTarget::Top_OuterRing;  // where the finger points
  float settleTime = 1.4f;                                  // seconds to enjoy what was done

  bool isFinished = false;
  bool WantsFinger() const { return goal != Goal::None && !isFinished; }
  bool WantsExchange() const;  // the spare bubble is the right one
  bool WantsClam() const;      // the super waits to be taken

  void SetHand(bool) { isFinished = true; }
  Routine PlayPart();

  void OnEnable() override;
  void OnFrame() override;

private:
  void Deal();
  void HandOutBubbles();
  bool IsReached() const;
  void OnPlayerShot(float gameTime, Model::Player who, Model::AimTarget aim, Model::BubbleTypes shot,
                    Model::BubbleTypes loaded, Model::BubbleTypes spare, bool sendOverNetwork);
  void OnComboPop(Model::PlayerMessage message);

  bool needsBubbles = false;

  SCENE_COMPONENT(MVCTutorialPart, Component)
};
SCENE_ENUM(MVCTutorialPart::Goal, None, Shoot, Trash, Pop, ClearRing, ClearBoard)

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
  Ref<Node> NowYouTry;
  Ref<Overlay> FadeEffect;
  std::vector<Ref<Image>> steps;  // one for each goal
  Ref<Picture> stepReached;
  std::vector<Ref<Node>> notNeeded;  // of the battle's head-up display
  std::vector<Ref<MVCTutorialStage>> BasicTutorial;

  void Say(const std::string& words);  // none: the sheet goes
  void Praise();
  void ClickedNowYouTry();
  void Leave();  // the skip button

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

private:
  Routine DoTutorial(std::vector<Ref<MVCTutorialStage>> stages);

  size_t stepsDone = 0;

  SCENE_COMPONENT(MVCTutorialManager, Component)
};
