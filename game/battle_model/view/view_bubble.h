// One bubble on screen: a place in a ring, a shot in flight, or ink of the finisher. It follows a bubble of the match
// and shows what happens to it: how it comes, flies, changes and pops.
#pragma once
#include <optional>

#include "engine/audio/clip.h"
#include "engine/graphics/effects/trail.h"
#include "engine/graphics/sprite.h"
#include "game/battle_model/model/model_bubble.h"
#include "game/battle_model/view/bubble_effects.h"
#include "game/battle_model/view/by_type.h"

enum class InkStates { NONE = 0, LerpAway = 1, LerpCenter = 2, RandomTranslate = 3, Shot = 4, Splat = 5, Fade = 6 };
SCENE_ENUM(InkStates, NONE, LerpAway, LerpCenter, RandomTranslate, Shot, Splat, Fade)

class View_Bubble : public Component {
public:
  // Set in the template
  Ref<Sprite> spriteRenderer;
  Ref<Trail> trailRenderer;
  ByType<int> bubbleLayers;  // drawing orders
  ByType<Ref<Picture>> trails;
  ByType<Ref<Clip>> shootSounds, hitSounds, popSounds;
  Ref<Clip> giftSound;              // in place of the hit's when the player's own bubble sticks at the opponent's
  std::vector<Ref<Clip>> popScale;  // for kinds without a pop sound: each further one of a chain is a note higher
  std::vector<BubbleEffectData> effects;
  float gridScale = 1, flightScale = 0.85f;
  Ref<Picture> RozAzOr_InkBlob_Small, RozAzOr_InkBlob_Large;
  Ref<Clip> RozAzOr_Audio_InkHitSmall, RozAzOr_Audio_InkHitLarge;

  Model::Model_Bubble* modelBubble = nullptr;  // belongs to the match

  bool isGift = false;  // to the opponent, if it appears now

  // Called each frame with what the match has there. `bubbleAddedToGrid`: a shot that became part of a ring, so that
  // nothing pops.
  void SetBubble(Model::BubbleTypes type, bool bubbleAddedToGrid);
  void SetPosition(Vec2 place, int positionState);  // of a shot; the state is its part of the flight, -1 to the drain
  void ResetBubble();
  void Undress();                          // of its trail and effects
  void Jolt(float strength, float delay);  // it wobbles: flat first, or upright below 0
  void OnSwitchBubbleType();               // for the effect that covers a change of kind: now

  Model::BubbleTypes bubbleType() const { return shownType; }
  bool WillPop() const { return pop.has_value(); }  // in the match it has, and is still seen
  int PositionState() const { return positionState; }

  // Ink of the finisher moves by itself: away, around the winner, and at the loser when it is shot.
  InkStates RozAzOr_InkState = InkStates::NONE;
  float RozAzOr_Seat = 0;             // its place around the winner, as a share of the whole way round
  void ShootAsInk(bool FinalBubble);  // the last one hits in the middle

  void OnFrame() override;
  void OnFixedStep() override;

private:
  void SetupBubble();
  void SwitchBubbleWithAnim();
  void SetBubbleSprite();
  void PlayBubbleSound();
  void SetBubbleTrail();
  void ScaleObjects();
  bool PlayEffects(Model::BubbleTypes type, const std::string& customAnimKey);
  void RedirectBubbleEffectOrientation();

  void StartDelayPopRoutine(Model::BubbleTypes type);
  Routine DelayPop();
  void PopNow();

  struct TargetValues {
    Vec2 OriginalPos, TargetPos;
    float Distance = 0;
  };
  TargetValues GetTarget(Vec2 point, bool random) const;
  Vec2 PlaceAroundWinner(double time) const;
  void InitInkBubble();
  void MoveInk();
  void SplatInk();

  void Wobble();

  Model::BubbleTypes shownType = Model::BubbleTypes::NA;
  float restSize = 1, joltStrength = 0, joltTime = 0;
  std::optional<Vec2> LastPos;
  int positionState = -1;

  struct PendingPop {  // as the match told it: its own bubble may be another one when the pop is seen
    Model::BubbleTypes type;
    float delay;
    int placeInChain;  // from 1
    std::string_view effectKey;
    int score;
    Model::Player scoreTarget;
    Model::HitComboType combo;
    bool hitsOpponent;
  };
  void PlayPopSound(const PendingPop& ended) const;
  std::optional<PendingPop> pop;

  struct BubbleEffectEventQueueItem {
    Ref<Particles> particle;
    const BubbleEffectEventData* eventData;  // in `effects`
  };
  std::vector<const BubbleEffectData*> activedEffects;
  std::vector<BubbleEffectEventQueueItem> customBubbleEffectEventQueue;

  TargetValues RozAzOr_Target;
  float RozAzOr_Radius_Start = 0, RozAzOr_Angle = 0, RozAzOr_Lerp = 0;
  bool RozAzOr_IsFinalInk = false;

  SCENE_COMPONENT(View_Bubble, Component)
};
