// Battle enhancers as the players see them in an online match: the button that starts one, and a thought bubble beside
// the fighter while it is active.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/model/battle_enhancer.h"
#include "game/economy/boosts/battle_enhancer_item.h"
#include "game/widgets/flashes.h"

// Starts the enhancer that the player chose before the match, once per match, and takes it from their stock. The
// opponent's button can't be pressed.
class BattleEnhancerButtonUI : public Control_Base<BattleEnhancerButtonUI> {
public:
  Ref<Image> buttonBG, icon;
  Ref<Label> levelTxt;
  Ref<Button> button;
  Ref<IconGlowEffect> glowEffect;
  Ref<Outline> glowObj;
  Ref<Picture> raySprite;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void OnModelStart();
  void OnGameResult(Model::GameResult result, bool afterFinished);
  void OnBattleEnhancer(float timeStamp, Model::Player id, Model::BattleEnhancerType type,
                        Model::BattleEnhancerState state, int level);
  void Use();
  void RefreshBackground();
  void SetGlow(bool on);
  void PlayStart(float seconds);
  void PlayEnd();
  void PlaySound(Model::BattleEnhancerState state);

  BattleEnhancerItem data;  // the enhancer that this side has chosen
  Ref<Image> rays;
  Tween rayRotateTW, buttonScaleAnimTW, buttonFlashAnimTW;
  Sequence soundSequence;

  SCENE_COMPONENT(BattleEnhancerButtonUI, Control_Base<BattleEnhancerButtonUI>)
};

class BattleEnhancerCharBubbleUI : public Control_Base<BattleEnhancerCharBubbleUI> {
public:
  std::vector<Model::BattleEnhancerType> trackedType;  // only these types are shown
  Ref<Group> bubbleUI;
  Ref<Image> icon, block, bubbleBG;
  Vec2 fromFighter;  // world units from the fighter to the thought bubble; mirrored on the right side

  void OnEnable() override;
  void OnStart() override;

private:
  void OnGameResult(Model::GameResult result, bool afterFinished);
  void OnBattleEnhancer(float timeStamp, Model::Player id, Model::BattleEnhancerType type,
                        Model::BattleEnhancerState state, int level);
  void Play(const BattleEnhancerItem& item);
  void Hide();

  Sequence flashAnim;

  SCENE_COMPONENT(BattleEnhancerCharBubbleUI, Control_Base<BattleEnhancerCharBubbleUI>)
};
