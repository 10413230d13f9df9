// A bubble in the lobby with one of several hints. On about half of the visits somebody has something to say.
#pragma once
#include "engine/core/component.h"
#include "engine/core/node.h"

class LobbyHint : public Component {
public:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  Routine Speak();
  void HideAll();

  std::vector<Ref<Node>> m_hints;
  Ref<Node> speachBubble;
  int m_precentage = 50;  // of the visits
  int m_waitingTime = 3;  // seconds
  Vec2 fullSize{1, 1};

  SCENE_COMPONENT(LobbyHint, Component)
};
