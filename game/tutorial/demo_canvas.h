// What a lesson shows over the board: its paper with a star for each thing learnt, the large words in the middle, how
// much is done already, and what both sides have reached.
#pragma once
#include "engine/audio/clip.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/model/game_result.h"

enum class LessonTopic;
struct LessonStep;

// Shows so many pictures in a row, copies of the first one.
void CopyUntil(std::vector<Ref<Image>>& row, const Ref<Image>& first, int number);

class DemoCanvas : public Component {
public:
  Ref<Node> paper;
  Ref<Label> title, caption;
  Ref<Image> star;  // copied for each thing to learn
  Ref<Picture> starReached;
  Ref<Label> announcement, praise;
  Ref<Node> rays, textDemo;
  Ref<Node> playerSpeech, opponentSpeech;
  Ref<Image> nowYouTryButton;
  Ref<Node> nowYouTryText;
  Ref<Image> tally;                               // the bubble of one success, with its tick; copied as well
  Ref<Image> spot;                                // around what the paper speaks of; copied as well
  Ref<Node> shield;                               // takes all touches while something is shown
  std::vector<Ref<Node>> AdvancedTutorialTopBar;  // of the battle: points and clock
  Ref<Template> redCross;
  Ref<Node> finish;  // the button that ends the long lesson

  std::vector<std::string> counted;  // {0} and {1} of the captions

  void SetStars(int number);
  void Say(const LessonStep& step);
  void Speak(const LessonStep& step);                  // the fighters do
  Routine Announce(std::string words, float seconds);  // then they fly up to the paper
  Routine Praise(std::string words, float seconds);    // and a star with them
  void ShowDone(int number, int of);                   // 0 of 0: nothing
  void ShowWatch(bool on);
  void ShowNowYouTry();
  void resetTapToTry();
  void ShowCross(Vec2 place);  // in the world
  void SetTopBar();
  void SetLeftText(const std::string& text);   // the player's, wherever they stand
  void SetRightText(const std::string& text);  // the opponent's
  void Hop(Model::Player who);                 // that side's text hops: it is the better one, or new
  void Clear();                                // all but the paper
  void AdvancedSkipButtonClick();

  void OnCreate() override;

private:
  std::vector<Box> PlacesOf(LessonTopic about) const;  // on the canvas
  void PointAt(LessonTopic about);

  std::vector<Ref<Image>> stars, tallies, spots;
  size_t reached = 0;
  Vec2 announced;  // where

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
