// The door to the lessons, and who fights in the long one. Whoever opens a lesson says which scene comes afterwards: it
// leads there when it is over or skipped.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/battle_model/model/bubble_type_set.h"
#include "game/battle_model/model/game_result.h"
#include "game/foundation/character_name_id.h"

namespace Model {
class RingSide;
}

class TutorialDataManager : public Component {
public:
  using BallColors = Model::BubbleTypes;

  struct PlayerData {  // one of two fighters that differ in one thing
    CharacterNameID charNameID = CharacterNameID::UNKNOWN;
    float CharacterSpeedInSeconds = 0;  // takes a second more than this to reload
    float StunAttributeTime = 0;        // seconds of stun for each bubble popped
    int RainbowEvery = 0;               // of so many new bubbles one is a rainbow
    int MissEvery = 0;                  // of so many one matches nothing

    int rainbowCounter = 0, missEveryCounter = 0;  // until the next of those
    bool NextRainbow();
    bool NextMatch();

    Model::Player player = Model::Player::One;  // whose side it plays, and how that fares
    bool IsTako() const;
    bool isReloading() const;
    bool isStunned() const;
    bool isWaiting() const { return isReloading() || isStunned(); }
    Vec2 originalPosition() const;
    std::string JSON() const;  // the file with its rings
  };

  static inline Global<bool> ForceBasicTutorial, ForceAdvancedTutorial;  // what the scene opens with
  static inline Global<std::string> NextSceneForInteractiveTutorial;

  // selectionHand: the player first chooses the side to play on. preload: only gets ready, the caller opens it with
  // AsyncSceneLoader::ActivePreloadScene.
  static void LoadBasicTutorial(const std::string& nextScene, bool showLoadingScreen, bool selectionHand, bool preload);
  static void LoadTutorial(bool advanced, const std::string& nextScene, bool showLoadingScreen, bool preload);

  static void LoadAimingLesson(const std::string& nextScene);  // the short one
  static void LoadBattleLesson(const std::string& nextScene);  // the one in today's battle
  static void GoOn();                                          // to the scene that comes next; once for each lesson

  static TutorialDataManager* Instance();  // of the scene; null when it has none

  PlayerData Gypsy, Butcher, Commando, Hippy, Wrestler, Salesman;

  // The colours that a shot can match on these rings, and the others.
  static std::array<Model::BubbleTypeSet, 2> GetMatches(const Model::RingSide& rings);
  static bool IsMatch(BallColors ball, const Model::RingSide& rings);
  static BallColors GetRandomBall(Model::BubbleTypeSet options);  // of none: any colour
  static void SetBall(Model::Player who, BallColors loaded);

  SCENE_COMPONENT(TutorialDataManager, Component)
};
SCENE_RECORD(TutorialDataManager::PlayerData, charNameID, CharacterSpeedInSeconds, StunAttributeTime, RainbowEvery,
             MissEvery)
