// A private match before it begins: who is on the other side, and, for the host, whether to take them on.
#pragma once
#include <functional>

#include "engine/core/component.h"
#include "engine/ui/label.h"

class NameText;

class ChallengingAcceptCanvas : public Component {
public:
  void OnUserFound(const std::string& userName, int playerPoints, std::function<void()> onAccept = {},
                   std::function<void()> onDecline = {});
  void Accept() { Answer(m_onAccept); }
  void Decline() { Answer(m_onDecline); }

private:
  void Answer(const std::function<void()>& answer);

  Ref<NameText> m_userName;  // may be missing, as may the points
  Ref<Label> m_PPCount;
  std::function<void()> m_onAccept, m_onDecline;

  SCENE_COMPONENT(ChallengingAcceptCanvas, Component)
};

class ChallengDeclinedCanvas : public Component {  // leaves by itself
public:
  void OnEnable() override { Call(&ChallengDeclinedCanvas::Return, float(m_waitingTime)); }

private:
  void Return();

  Ref<Node> m_returnCanvas;
  int m_waitingTime = 3;  // seconds

  SCENE_COMPONENT(ChallengDeclinedCanvas, Component)
};
