// A bar that shows the time left, in seconds, and calls back when the time is up. If the player has to answer a
// question, the time stops while something covers the question. Otherwise it keeps running, because the opponent is
// waiting.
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
