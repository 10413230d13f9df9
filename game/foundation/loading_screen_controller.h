// The curtain that falls over the game while a scene loads and rises when the next one is in. One for the whole run.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/motion/tween.h"
#include "engine/ui/label.h"

class LoadingScreenController : public Component {
public:
  using Callback = std::function<void()>;

  static LoadingScreenController* instance();  // null, and a line in the log, when its panel is missing
  static void CreateAndInit() { instance(); }  // early, so that its cards are ready when it first falls

  static inline Global<bool> isShowing{false};              // from the start of its fall until it has risen
  static inline Global<Event<>> OnFlyInDone, OnFlyOutDone;  // raised at the end of the next movement, then emptied

  // Each cuts a movement under way, whose `onDone` is then never called.
  Tween FlyIn(float duration, Callback onDone = {});
  Tween FlyOut(float duration, Callback onDone = {});
  bool isPlayAnimation() const { return flyAnimTweener.Playing(); }

  // It speaks of rings only on the way to a battle. Falling, it forgets where it led before.
  void LeadTo(const std::string& scene);

  void OnCreate() override;

private:
  Routine Prepare();
  void PutAtRest();
  float Height() const;  // of the canvas
  void Finish(Event<>& event, const Callback& onDone);

  Ref<Node> animPanel;  // the curtain with all that hangs on it
  Ref<Clip> fallSound;
  Ref<Label> words;
  std::string wordsToBattle;
  std::vector<std::string> battles;  // scenes
  Tween flyAnimTweener;

  SCENE_COMPONENT(LoadingScreenController, Component)
};
