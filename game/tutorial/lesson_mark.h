// Where something has to be done: a ring around it, with words on a sign that points there from the middle of the
// screen. Each success turns it green for a moment.
#pragma once
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class LessonMark : public Component {
public:
  Ref<Group> group;
  Ref<Group> pointer;  // arrow and sign: they make way for the finger and for what flies
  Ref<Image> around;
  Ref<Node> arrow, sign;
  Ref<Label> words;

  void OnFrame() override;

private:
  bool Wanted() const;
  std::optional<Vec2> Target() const;  // on the canvas
  void Point(Vec2 target);
  Vec2 PlaceBeside(Vec2 target) const;  // for the sign

  SCENE_COMPONENT(LessonMark, Component)
};

// Leaves only those rings of the opponent's board bright that the lesson speaks of.
class BubbleSwitchingFingerScript : public Component {
public:
  void OnLateFrame() override;

private:
  bool IsLit(int ring) const;

  std::array<float, 3> light{1, 1, 1};

  SCENE_COMPONENT(BubbleSwitchingFingerScript, Component)
};
