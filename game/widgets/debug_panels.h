// For developers, in the scene FontViewer: switches languages, and makes the announcements before and after matches
// (new ranks and items) always or never appear, whatever the player has earned.
#pragma once
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

class DebugUserSettingPanel : public Component, public DialogCanvasPanel {
public:
  enum class ObjectAppearanceBehaviour { NormalBehaviour = 0, ForceShow = 1, DoNotShow = 2 };
  enum class RankOutcomeBehaviour { NormalBehaviour = 0, RankUp = 1, RankDown = 2, DoNotShow = 3 };

  static inline Global<ObjectAppearanceBehaviour> UnlockCollectionBehaviour{ObjectAppearanceBehaviour::NormalBehaviour};
  static inline Global<RankOutcomeBehaviour> MatchEndRank{RankOutcomeBehaviour::NormalBehaviour};
  static inline Global<RankOutcomeBehaviour> MatchBeginRankPopup{RankOutcomeBehaviour::NormalBehaviour};

  static void Show();
  static void Hide();

  // Each call selects the next option for one kind of announcement.
  void NextUnlocks();
  void NextBegin();
  void NextEnd();
  void Close() { Hide(); }

  Button* BackButton() override { return closeButton.Get(); }

  void OnEnable() override;

private:
  static inline Global<Ref<DebugUserSettingPanel>> inst;
  Ref<Label> unlocks, begin, end;
  Ref<Button> closeButton;

  SCENE_COMPONENT(DebugUserSettingPanel, Component)
};
SCENE_ENUM(DebugUserSettingPanel::ObjectAppearanceBehaviour, NormalBehaviour, ForceShow, DoNotShow)
SCENE_ENUM(DebugUserSettingPanel::RankOutcomeBehaviour, NormalBehaviour, RankUp, RankDown, DoNotShow)

// Has no function: destroys itself before its first frame.
class DebugInGamePanel : public DynamicUISingleton<DebugInGamePanel> {
public:
  void OnStart() override { Destroy(node); }

  SCENE_COMPONENT(DebugInGamePanel, DynamicUISingleton<DebugInGamePanel>)
};

class LocalizationExample : public Component {  // switches the language; starts in English
public:
  void ToEn();
  void ToKo();
  void ToCh();
  void ShowSettings() { DebugUserSettingPanel::Show(); }

  void OnStart() override { ToEn(); }

  SCENE_COMPONENT(LocalizationExample, Component)
};
