// The time left to answer an offer. Counts in seconds and calls back when time is up. A question pauses while its
// parent node is covered, because the player can't see it. Anything else keeps running: the opponent is waiting.
#pragma once
#include <functional>

#include "engine/ui/image.h"
#include "engine/ui/label.h"

class RematchProgressBar : public Component {
public:
  void StartProgress(std::function<void()> compleationAction);  // does nothing while hidden
  void Stop() { stop = true; }

private:
  Routine ProgressTask();

  Ref<Image> m_progressBarImage;
  Ref<Label> m_progressText;  // may be missing
  int m_rangeMin = 0, m_rangeMax = 5;
  bool m_isIncreasing = true, m_isQuestion = true;
  bool stop = false;
  std::function<void()> m_compleationAction;

  SCENE_COMPONENT(RematchProgressBar, Component)
};
