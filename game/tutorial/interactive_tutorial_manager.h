// The classic battle as lessons play it: they deal rings and bubbles, only the shots they ask for count, and nobody
// wins.
#pragma once
#include "game/ring_battle/scene/line_controller.h"
#include "game/tutorial/tutorial_data_manager.h"

struct LessonStep;

struct LessonMove {  // what a good player would do now
  bool switches = false;
  Model::AimTarget aim = Model::AimTarget::NA;
};

class InteractiveTutorialManager : public LineController {
public:
  static InteractiveTutorialManager* Instance();  // of the scene; null when it has none
  static const Model::RingSide& PlayerRings();
  static const Model::RingSide& CPURings();

  using PlayerData = TutorialDataManager::PlayerData;
  PlayerData *Player_Left = &hero,
             *Player_Right = &teacher;  // the player's side and the opponent's, wherever they stand
  bool trigger_CPUShoot = false;        // the opponent shoots once

  Routine SetPlayers(int stage);  // who fights: 0 the first lesson's, 1 to 3 the pairs of the long one
  void EnableBallChange(bool enable) { ballChange = enable; }  // the player sees the bubbles in hand
  void Deal(const LessonStep& step);                           // the rings and bubbles that it names
  void DealBubbles(const LessonStep& step);
  void SwapBubble(Model::Player who);  // what it gets after a shot
  void OnSwipeButtonDown(bool muteSFX);
  LessonMove NextMove() const;

  // The glove lets go: to show it, or in place of a player who does nothing.
  void onTutorialFingerShoot();
  void Play(const LessonMove& move);

  // The fighter shoots by himself, again and again, until the player wants to try.
  void RechargingAnim();

  void PopRing(Model::Player owner, int ring);  // by itself

  void SetUp(Model::Model_Core& model, const Model::MatchSetup& setup) override;
  void Step(Model::Model_Core& battle) override;
  bool Counts() const override { return false; }
  std::optional<Model::AimTarget> AimFor(float) const override { return {}; }  // as the battles that come next do

  void OnCreate() override;
  void OnFrame() override;

protected:
  Model::RingSetup SetupFor(const Model::MatchSetup& setup) const override;
  void ShootBubble(Model::Player who, int lane) override;

private:
  // The opponent of the long lesson: interactive_tutorial_cpu.cpp
  bool PlaysAlong() const { return Player_Right != &teacher; }
  void PlayAlong();
  void ShootAlong(int lane);
  int LaneAlong(int lane) const;  // 0: the drain

  void RestartStage();
  Routine RechargingAnimSequence();
  bool CheckForRechargingEnd() const;

  void OnQueue(Model::Player who, Model::QueueMove move);
  void OnShotLeft(const Model::TargetBall_Parent& shot);
  void CountShot(const Model::TargetBall_Parent& shot);
  void OnStunBegins(Model::RingStun stun);
  void OnShotBurst(const Model::TargetBall_Parent& shot, Vec2 place);

  PlayerData hero{.charNameID = CharacterNameID::TAKO_HERO, .CharacterSpeedInSeconds = 0.76f},
      teacher{.charNameID = CharacterNameID::SPECIAL_UFA, .CharacterSpeedInSeconds = 0.76f};
  bool ballChange = false;
  int shown = 0;                    // the last shot that wasn't the player's own
  Model::MatchSetup described;      // as the scene set it up
  Model::JSONGridData own, theirs;  // rings; without any, those of the fighters

  SCENE_COMPONENT(InteractiveTutorialManager, LineController)
};
