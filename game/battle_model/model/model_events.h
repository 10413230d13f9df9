// Everything a battle announces, and the match-flow messages between online players. One hub serves the whole run,
// so that whoever listens across matches and scenes stays connected; tests and tools may give a match its own.
#pragma once
#include "engine/core/event.h"
#include "game/battle_model/model/aim_target.h"
#include "game/battle_model/model/game_result.h"
#include "game/battle_model/model/player_message.h"
#include "game/network/controller_network_message.h"

namespace Model {

enum class BattleEnhancerState;
enum class BattleEnhancerType;
enum class BubbleStates;
enum class BubbleTypes;
enum class RevengeSuperEventState;

class Model_Events {
public:
  static Model_Events& Instance();

  // time, who, aim, what was shot, loaded and spare bubble afterwards, whether an online opponent is to be told
  Event<float, Player, AimTarget, BubbleTypes, BubbleTypes, BubbleTypes, bool> OnPlayerShot;
  Event<Player> OnShotRefused;           // a swipe that came while the fighter could not shoot
  Event<GameResult, bool> OnGameResult;  // first when it is decided, then with true once both sides have finished
  Event<GameResult> OnEndSeen;           // for an opponent on another device; NA: what they told isn't so here
  Event<Controller_Network_Message> OnMessageReceived, OnMessageSent;
  Event<> OnBeforePostMatch;
  Event<Player, BubbleTypes, BubbleTypes, bool> OnPlayerSwitch;  // who, loaded, spare, by hand
  Event<Player, int, int, int> OnBubbleSuction;                  // who, ring, new index, distance moved
  // state, who did it, whose it was, ring, index, whether two shots met
  Event<BubbleStates, Player, Player, int, int, bool> OnBubblePop;
  Event<PlayerMessage> OnComboPop;
  Event<Player, AimTarget> OnPlayerAimline;
  Event<Player, BubbleTypes, BubbleTypes> OnTargetBubblesPopulated;  // who, loaded, spare
  Event<Player, BubbleTypes, RevengeSuperEventState> OnRevengeSuper;
  Event<float, Player, BattleEnhancerType, BattleEnhancerState, int> OnBattleEnhancer;  // shown time left, who, level
  Event<Player, float> OnRozAzOrShot;                                                   // who, time remaining
  Event<Player, float, bool> OnStunned;                        // who, their whole stun now, by a Stunner
  Event<Player, float, BubbleTypes, BubbleTypes> OnStunBreak;  // who, meter, loaded, spare
  Event<> OnModelStart;                                        // the first step of a match
};

}  // namespace Model
