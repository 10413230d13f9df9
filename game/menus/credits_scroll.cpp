#include "game/menus/credits_scroll.h"

#include "game/menus/credits.h"

void CreditsScroll::OnStart() { nextButton->SetActive(!Credits::nextScene->empty()); }

void CreditsScroll::OnFrame() { scrollbarCredit->Set(1 - panelText->Rolled()); }

void CreditsScroll::arrowButton() { panelText->Button_ReturnToMainMenu(); }

SCENE_NAMES(CreditsScroll, panelText, scrollbarCredit, nextButton, arrowButton)
