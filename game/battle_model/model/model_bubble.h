// One bubble of the battle: a slot of a ring, a shot in flight, or ink of the finisher, as its state says.
// Ring slots stay where they are for the whole match; only what they hold changes.
#pragma once
#include <optional>
#include <string_view>

#include "engine/core/geometry.h"
#include "game/battle_model/model/aim_target.h"
#include "game/battle_model/model/game_result.h"
#include "game/battle_model/model/player_message.h"

namespace Model {

class Model_Player;
enum class BubbleTypes;

enum class BubbleStates { NA = 0, Target = 1, Grid = 2, Ink = 3 };

BubbleTypes KindOfCell(std::string_view cell, BubbleTypes otherwise);  // of a ring file

class Model_Bubble {
public:
  void SetAs_Grid(Model_Player* owner, int offset, std::string_view cell);
  void SetAs_Target(Model_Player* owner, BubbleTypes kind, AimTarget aim, int poolIndex);
  void SetAs_Ink(Model_Player* owner);
  void SetKind(BubbleTypes kind);  // for a ring slot: its health and whether it slides follow from the kind

  void Update_Target(float deltaTime);                                           // one step of a shot's flight
  bool Damage(Player responsiblePlayer, bool forceKill, bool isCrossBubbleHit);  // true when it popped
  void SetScoreAndPopDelay(int score, float popDelay, Player scoreTarget, HitComboType comboType);

  bool IsBubbleSPD() const;
  Player GetPlayerID() const;

  BubbleTypes BubbleType{}, TypeBeforePop{};  // NA: an empty place
  BubbleStates BubbleState = BubbleStates::NA;
  int Health = 0;  // hits it survives; -1 once popped
  int Score = 0;
  int suction_originalPosition = 0;  // the slot it came from in the latest suction, -1 for none
  bool enableSuction = true;         // armour never slides
  bool isGridRainbowBubble = false;
  Player scoreTargetID = Player::One;
  HitComboType ComboType = HitComboType::NA;
  bool Trashed = false;
  Model_Player* player = nullptr;  // the ring's side, the shooter, or the finisher
  AimTarget aimTarget = AimTarget::NA;
  float TimePassed = 0;
  bool ShouldHitOpponentBubble = false;  // foreseen when it was shot, to tell techniques
  bool ShouldAddToOwnGrid = false;
  int PositionState = 0;  // a Model_Core::MovementPhases
  float PositionTimeNormalized = 0;
  int TargetPoolIndex = 0;
  bool AddedToGrid = false;
  int PopCount = 0;           // ring bubbles this shot has popped
  float Offset = 0;           // of a ring slot: where on the ring its bubble is seen, counted in slots
  std::optional<Vec2> Place;  // of a shot whose way other rules know
  float PopDelay = 0;         // the views wait this long before they show the pop
  int PlaceInChain = 0;       // of a pop that is shown at once: how many of its run came before
  bool Pop = false;
  bool ShotAsInk = false;
  bool m_isCrossBubbleHit = false;
  std::string_view customPopType;  // "Trashed", "PopByEraser", "BridgePop" or none; always a literal
  bool activeTypeSwitchAnim = false;

private:
  void FlyToTrash();
  void FlyToOpponent(Model_Player& target);
  void FlyThroughRings(Model_Player& target);
  void Destroy();
};

}  // namespace Model
