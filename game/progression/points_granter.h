// Counts points from what was gained, or lost, into the total, unit by unit and with a sound.
#pragma once
#include <functional>

#include "engine/audio/audio_source.h"
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/label.h"

class PointsGranter : public Component {
public:
  static constexpr float globalSpeedFactor = 0.5f;

  void SetStartNumber(int aNewCount);
  void SetEndNumber(int aNewCount);

  // To be put into a sequence; on real time. Takes half the given duration.
  Sequence StartGranting(int points, float duration, std::function<void()> onComplete = {});

private:
  void Show(int left, int total);

  Ref<Label> start, end;  // whole numbers: what is still to be moved, and the total
  Ref<Clip> countingAudio, countingFinishedAudio;
  bool shouldBeColorChanged = false;  // the total is green or red while it counts
  int totalBefore = 0;
  Ref<AudioSource> loopCountingSoundSource;

  SCENE_COMPONENT(PointsGranter, Component)
};
