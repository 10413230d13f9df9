// What is new at the fair, and the ways to it outside the game: its page, following it, and saying how one likes it.
#pragma once
#include "game/foundation/dynamic_panel.h"

class Label;

class NewsCanvas : public PopupCanvas<NewsCanvas> {
public:
  void buttonRateUs();

  void OnEnable() override;

private:
  Ref<Label> news;  // what the server's operators say, or what the game itself has to tell

  SCENE_COMPONENT(NewsCanvas, PopupCanvas<NewsCanvas>)
};
