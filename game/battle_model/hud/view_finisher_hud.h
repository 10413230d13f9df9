// What the screen shows around the finisher: both scores in the corners, how much ink is left, and the sign that says
// to tap. The ordinary display leaves when this one comes.
#pragma once
#include "engine/graphics/effects/particles.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class View_FinisherHud : public Component {
public:
  std::vector<Ref<Node>> ordinary;  // leaves
  Ref<Node> ordinaryScoreBoard;     // stays until the clock takes its place: the corners lie over full rings
  Ref<Label> LeftScore, RightScore;
  Ref<Node> Sign;
  Ref<Label> SignWords, InkLeft, Clock;

  void OnEnable() override;
  void OnFrame() override;

private:
  void Close();  // another match begins in the same scene
  void Leave(Node& part);
  void MoveScores();
  void ColourClock(float left);

  static constexpr float HURRY = 3;  // its last seconds beat in red

  std::vector<Ref<Node>> gone;
  Ref<Label> ordinaryScores[2];
  int shownLeft = -1;

  SCENE_COMPONENT(View_FinisherHud, Component)
};
