// Shows the screen to others: a flash, a picture of it, and words to go with it. A computer has no share sheet, so the
// picture lies with the player's pictures then, and the words are copied. The twentieth one unlocks TAKO_ROCKSTAR.
#pragma once
#include "engine/audio/clip.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class SharePINButton : public Component {
public:
  static constexpr int SHARE_UNLOCK_COUNT = 20;

  void TakeScreenshotAndShareButton();

private:
  Routine TakeScreenshotAndShare();
  void OnShareWindowOpened();

  Ref<Template> flash;  // over the whole screen
  Ref<Clip> photoSound;

  SCENE_COMPONENT(SharePINButton, Component)
};

class UnlockButtonShare : public Component {  // how far the player is, beside the fighter whom it unlocks
public:
  void OnEnable() override;

private:
  Ref<Image> progressBar;
  Ref<Label> countTxt;

  SCENE_COMPONENT(UnlockButtonShare, Component)
};
