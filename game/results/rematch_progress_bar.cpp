#include "game/results/rematch_progress_bar.h"

#include "engine/motion/moves.h"
#include "engine/ui/touch_router.h"

void RematchProgressBar::StartProgress(std::function<void()> compleationAction) {
  if (!node->Shown()) return;
  m_compleationAction = std::move(compleationAction);
  stop = false;
  Start(&RematchProgressBar::ProgressTask);
}

Routine RematchProgressBar::ProgressTask() {
  const int steps = m_rangeMax - m_rangeMin + 1;
  m_progressBarImage->fill = m_isIncreasing ? 0 : 1;
  for (int i = 0; i < steps; i++) {
    co_await Until{[this] { return !m_isQuestion || Reachable(node->Parent()); }};
    const float filled = float(i + 1) / float(steps);
    Change(m_progressBarImage.Get(), &Image::fill, m_isIncreasing ? filled : 1 - filled, 1).Ease(Ease::Linear);
    if (m_progressText) m_progressText->text = std::to_string(m_isIncreasing ? m_rangeMin + i : m_rangeMax - i);
    co_await Seconds{1};
  }
  if (!stop && m_compleationAction) m_compleationAction();
}

SCENE_NAMES(RematchProgressBar, m_progressBarImage, m_progressText, m_rangeMin, m_rangeMax, m_isIncreasing,
            m_isQuestion)
