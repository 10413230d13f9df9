// Signs that something is on its way: a bar that glides to how far it is, a bubble that rolls to and fro when nobody
// knows, and bubbles that turn.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class LoadingBar : public Component {  // on the track; runs on real time
public:
  float percent = 10;  // where it glides to, 0 to 100

  float animatedPercentage() const;  // what is seen
  void setWidth(int percentage);     // at once
  void SetActive(bool on) { node->SetActive(on); }
  Vec2 GetPercentToVector2(float percentage) const;  // how large the filled part is then

  void OnEnable() override;
  void OnFrame() override;

private:
  void Glide();

  Ref<Node> loadingBar;           // the filled part
  Ref<Image> filledLoadingImage;  // shows the same by its fill; may be missing
  float pixelMaxVelocity = 10, tolerance = 5;
  float maxWidth = 0, lastSeenPercentage = 0, elapsed = 0;
  Vec2 targetDimensions;

  SCENE_COMPONENT(LoadingBar, Component)
};

class LoadingAvatarSizeFitter : public Component {  // as wide as it is high
public:
  void OnEnable() override { Start(&LoadingAvatarSizeFitter::Fit); }

private:
  Routine Fit();

  SCENE_COMPONENT(LoadingAvatarSizeFitter, Component)
};

class WaitingForProgressBar : public Component {  // fills by steps, again and again, while nobody knows how far it is
public:
  void OnFrame() override;

private:
  Ref<Image> m_waitingForProgress;
  float TIME_GAP = 0.1f;  // between steps
  float waitTime = 0;

  SCENE_COMPONENT(WaitingForProgressBar, Component)
};

class RollingBubble : public Component {  // from end to end of the node above it
public:
  float seconds = 1.6f;  // from one end to the other
  Ref<Label> words;
  std::string later;  // what they say after a long time
  float longTime = 20;

  void OnEnable() override;
  void OnFrame() override;

private:
  std::string first;
  double start = 0;

  SCENE_COMPONENT(RollingBubble, Component)
};

class TurningBubbles : public Component {  // its children stand in a ring and swell one after another
public:
  float seconds = 1.2f;  // of one round
  float hidden = 0.3f;   // a short wait shows nothing

  void OnEnable() override;
  void OnFrame() override;

private:
  double start = 0;

  SCENE_COMPONENT(TurningBubbles, Component)
};
