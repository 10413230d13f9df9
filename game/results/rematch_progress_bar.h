// The time left to answer an offer. Counts in seconds and calls back when time is up. Pauses while the offer, its
// parent node, is covered: nobody can answer what he can't see.
#pragma once
#include <functional>

#include "engine/ui/image.h"
#include "engine/ui/label.h"

class RematchProgressBar : public Component {
public:
  void StartProgress(std::function<void()> compleationAction);  // only while it is visible
  void Stop() { stop = true; }

private:
  Routine ProgressTask();

  Ref<Image> m_progressBarImage;
  Ref<Label> m_progressText;  // may be missing
  int m_rangeMin = 0, m_rangeMax = 5;
  bool m_isIncreasing = true;
  bool stop = false;
  std::function<void()> m_compleationAction;

  SCENE_COMPONENT(RematchProgressBar, Component)
};
