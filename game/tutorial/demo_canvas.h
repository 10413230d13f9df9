// What a lesson shows over the board: its paper with a star for each thing learnt, the large words in the middle, how
// much is done already, and the mark where something has to be done.
#pragma once
#include "engine/audio/clip.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

struct LessonStep;

class DemoCanvas : public Component {
public:
  Ref<Node> paper;
  Ref<Label> title, caption;
  Ref<Picture> star;     // of a thing learnt
  Ref<Image> firstStar;  // copied for each
  Ref<Label> announcement, praise;
  Ref<Node> rays, textWatch;
  Ref<Image> nowYouTryButton;
  Ref<Node> nowYouTryText;
  Ref<Label> tally;
  Ref<Node> shield;  // takes all touches while something is shown
  Ref<Template> redCross;

  void SetStars(int number);
  void Say(const std::string& title, const std::string& caption, const std::vector<std::string>& values = {});
  Routine Announce(std::string words, float seconds);  // then they fly up to the paper
  Routine Praise(std::string words, float seconds);    // and a star with them
  void ShowDone(int number, int of);                   // 0 of 0: nothing
  void ShowWatch(bool on);
  void ShowNowYouTry(bool on);
  void ShowCross(Vec2 place);  // in the world
  void Clear();                // all but the paper

private:
  std::vector<Ref<Image>> stars;
  size_t reached = 0;

  SCENE_COMPONENT(DemoCanvas, Component)
};

// Words that land with a bounce and tremble.
class DemoStageTextAnimations : public Component {
public:
  void OnEnable() override;

  SCENE_COMPONENT(DemoStageTextAnimations, Component)
};

// Rises from where a shot went wrong, and is gone.
class RedCrossForDemoAnimation : public Component {
public:
  Ref<Clip> incorrectActionClip;

  void OnStart() override;

  SCENE_COMPONENT(RedCrossForDemoAnimation, Component)
};
