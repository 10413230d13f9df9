// A private match before it begins: who is on the other side, and, for the host, whether to take them on.
#pragma once
#include <functional>

#include "engine/core/component.h"
#include "engine/ui/label.h"

class ChallengingAcceptCanvas : public Component {
public:
  void OnUserFound(const std::string& userName, int playerPoints, std::function<void()> onAccept = {},
                   std::function<void()> onDecline = {});
  void Accept() { Answer(m_onAccept); }
  void Decline() { Answer(m_onDecline); }

private:
  void Answer(const std::function<void()>& answer);

  Ref<Label> m_userName, m_PPCount;  // may be missing
  std::function<void()> m_onAccept, m_onDecline;

  SCENE_COMPONENT(ChallengingAcceptCanvas, Component)
};
