// The finger that shows what to do: it drags on the player's side while the real aim follows it, or taps what is to be
// pressed. It makes way for the player's own finger.
#pragma once
#include "engine/ui/group.h"
#include "game/battle_model/model/aim_target.h"

class Control_Input;

class FingerHint : public Component {
public:
  static constexpr int Order = -5;  // aims in place of the player's finger, and the view shows it

  Ref<Group> hand;
  Ref<Node> ripple;  // under its tip while it presses

  void OnFrame() override;

protected:
  template <class T> static T* OfPlayer() {  // what of the battle's screen is theirs
    return (T::Model()->PlayersFlippedLocally ? T::RightSide : T::LeftSide).value.Get();
  }

  virtual bool Wanted() const = 0;
  virtual void Show(const Control_Input& control) = 0;
  virtual void LetGo() {}  // each time it lifts
  void ShowTap(const Node* what);
  void ShowDrag(const Control_Input& control, float end);  // to that height on the canvas

private:
  void Place(Vec2 tip, bool nowPresses);
  void StopAiming();

  float time = 0;
  bool presses = false;
  bool aims = false;

  SCENE_COMPONENT(FingerHint, Component)
};
