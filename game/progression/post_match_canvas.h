// The page of results after a match of two players, on one device or online. `PostMatchCanvas::Show()` opens it over the
// battle; the online lobby has one of its own and calls DoAnimations on it.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"

class PostMatchCanvas : public Component {
public:
  static inline Global<bool> IsPublicMatch{false};  // set by the online lobby

  static PostMatchCanvas* Instance();  // the one in use, or a new hidden one
  static void Show();
  static void Hide();  // and it is gone

  void DoAnimations();  // the counters as they were before the match, then all steps of its outcome

  SCENE_COMPONENT(PostMatchCanvas, Component)
};
