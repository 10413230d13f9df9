// The result of one side: its fighter's portrait, the score, and the bubbles left.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/view/match_summary.h"

class CharacterAvatarController;

class ResultCard : public Component {
public:
  void Show(const MatchSummary::Side& side);

private:
  Ref<Image> card;  // in the colour of the fighter's clan
  Ref<CharacterAvatarController> face;
  Ref<Label> score, bubbles;

  SCENE_COMPONENT(ResultCard, Component)
};
