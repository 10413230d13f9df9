// Before a private match: shows the opponent, and lets the host accept or decline.
#pragma once
#include <functional>

#include "engine/core/component.h"
#include "engine/ui/label.h"

class NameText;

class ChallengingAcceptCanvas : public Component {
public:
  void OnUserFound(const std::string& userName, int playerPoints, std::function<void()> onAccept = {},
                   std::function<void()> onDecline = {});
  void Accept() { Respond(m_onAccept); }
  void Decline() { Respond(m_onDecline); }

private:
  void Respond(const std::function<void()>& answer);

  Ref<NameText> m_userName;  // optional, as is m_PPCount
  Ref<Label> m_PPCount;
  std::function<void()> m_onAccept, m_onDecline;

  SCENE_COMPONENT(ChallengingAcceptCanvas, Component)
};

// Tells a guest that the host has declined the match, then returns to the panel for private matches.
class ChallengDeclinedCanvas : public Component {
public:
  void OnEnable() override { Call(&ChallengDeclinedCanvas::Return, float(m_waitingTime)); }

private:
  void Return();

  Ref<Node> m_returnCanvas;
  int m_waitingTime = 3;  // seconds until it closes

  SCENE_COMPONENT(ChallengDeclinedCanvas, Component)
};
