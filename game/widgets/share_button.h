// Shows the screen to others: a picture of it, and words to go with it. A computer has no share sheet, so the picture
// lies with the player's pictures then, and the words are copied. The twentieth one unlocks TAKO_ROCKSTAR.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class ShareScreenButton : public Component {
public:
  static constexpr int SHARE_UNLOCK_COUNT = 20;

  void ShareScreen();

private:
  Routine TakeScreenshotAndShare();
  void OnShareWindowOpened();

  bool recordShare = true;  // it counts, and the button is gone

  SCENE_COMPONENT(ShareScreenButton, Component)
};

class SharePINButton : public ShareScreenButton {  // after a flash
public:
  void TakeScreenshotAndShareButton();

private:
  void DoFlash(std::function<void()> faded);

  Ref<Template> flash;  // over the whole screen
  Ref<Clip> photoSound;

  SCENE_COMPONENT(SharePINButton, ShareScreenButton)
};

class UnlockProgress : public Component {  // how far the player is, beside the fighter whom it unlocks
protected:
  void Show(int count, int goal);

private:
  Ref<Image> progressBar;
  Ref<Label> countTxt;

  SCENE_COMPONENT(UnlockProgress, Component)
};

class UnlockButtonShare : public UnlockProgress {
public:
  void OnEnable() override;

  SCENE_COMPONENT(UnlockButtonShare, UnlockProgress)
};

class UnlockButtonInvite : public UnlockProgress {
public:
  static constexpr int INVITE_UNLOCK_COUNT = 8;

  void OnEnable() override;

  SCENE_COMPONENT(UnlockButtonInvite, UnlockProgress)
};
