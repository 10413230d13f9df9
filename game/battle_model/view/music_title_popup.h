// Tells which track a battle is fought to: slides in with its title and goes when play begins.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"

struct MusicData;

class MusicTitlePopup : public Component {
public:
  static inline Global<Event<>> GameplayStart_FadeOut;
  static void GameplayStart_FadeOutCalled() { GameplayStart_FadeOut->Raise(); }

  Ref<Label> musicTitleText;
  Ref<Node> targetTransform;  // slides to the middle of its place

  void SetupMusicData(const MusicData* data);  // without a track the popup goes at once
  void FadeIn();
  void FadeOut();

  void OnEnable() override;

private:
  SCENE_COMPONENT(MusicTitlePopup, Component)
};
