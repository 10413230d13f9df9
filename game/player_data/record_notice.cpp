#include "game/player_data/record_notice.h"

#include "engine/motion/moves.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/ui/label.h"
#include "game/foundation/loading_screen_controller.h"

void RecordNotice::Show(const char* text) {
  Node* notice = Instantiate("DynamicUI/RecordNotice");
  notice->InChildren<Label>()->text = text;
  KeepAcrossScenes(notice);
}

// Position on the title screen, as a fraction of its height: below the game's name, above all faces.
static constexpr float OverRibbon = 0.68f;

void RecordNotice::OnStart() {
  Node* card = node->Find("Edges/Card");
  const float fromEdge = (1 - OverRibbon) * card->Parent()->LocalBox().Size().y;
  const float shown = card->rect->position.y, away = shown + fromEdge + 300;
  way = Sequence(this);
  way.RealTime();
  way.Append(MoveY(card, shown, 0.35f).Ease(Ease::OutBack).From(away)).Wait(6);
  way.Append(MoveY(card, away, 0.3f).Ease(Ease::InBack)).Then([this] { Destroy(node); });
}

void RecordNotice::OnFrame() {
  way.Pace(LoadingScreenController::isShowing ? 0 : 1);  // waits while the loading screen hides it
  RectPlace& place = *node->Find("Edges/Card")->rect;
  const bool onTitle = ActiveScene() == "Menu_Title_Screen";  // the scene may have changed
  const float height = onTitle ? OverRibbon : 1;
  if (place.anchorMax.y == height) return;
  place.anchorMin.y = place.anchorMax.y = height;
  std::swap(place.size, otherSize);
}

SCENE_NAMES(RecordNotice)
