#include "game/online/adv_tutorial_button.h"

#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/entrance.h"
#include "game/online/mvc_network_manager.h"
#include "game/player_data/device_prefs_manager.h"
#include "game/player_data/once.h"
#include "game/tutorial/tutorial_data_manager.h"
#include "game/widgets/yes_no_dialog.h"

static void OpenAdvancedTutorial() { TutorialDataManager::LoadTutorial(true, ActiveScene(), true, false); }

void AdvTutorialButton::OnEnable() {
  Listen(node->Get<Button>()->click, &AdvTutorialButton::OnClick);
  Listen(*MVCNetworkManager::OnMatchButtonInteractableChange, &AdvTutorialButton::OnMatchButtonInteractableChange);
  node->Get<Pulse>()->Enable(!Once::AdvancedTutorialPlayed);
}

void AdvTutorialButton::OnClick() { OpenAdvancedTutorial(); }
void AdvTutorialButton::OnMatchButtonInteractableChange(bool enable) { node->Get<Button>()->interactable = enable; }

// ---- The offer after ten matches

static constexpr int MATCHES = 10;
static constexpr DeviceValue<int> matches{"matchesUntilLongLesson"};

void AdvancedTutorialOffer::CountMatch() {
  if (matches < MATCHES) matches = matches + 1;
}

Routine AdvancedTutorialOffer::Offer() {
  if (matches != MATCHES) co_return;
  co_await Seconds{2};
  DialogManager::OpenWhenIdle(this, [] {
    matches = MATCHES + 1;
    if (!Once::AdvancedTutorialPlayed) YesNoDialog::Show("LK.Long.Offer", "LK.Long.Offer.Words", OpenAdvancedTutorial);
  });
}

SCENE_NAMES(AdvTutorialButton)
SCENE_NAMES(AdvancedTutorialOffer)
