#include "game/progression/credits_scroll.h"

#include "game/progression/credits.h"

void CreditsScroll::OnStart() {
  const bool firstTime = Credits::nextScene->empty();
  nextButton->SetActive(!firstTime);
  if (firstTime) Call(&CreditsScroll::ShowNextButton, 10);
}

void CreditsScroll::ShowNextButton() { nextButton->SetActive(true); }

void CreditsScroll::OnFrame() { scrollbarCredit->Set(1 - panelText->ScrollProgress()); }

void CreditsScroll::arrowButton() { panelText->Button_ReturnToMainMenu(); }

SCENE_NAMES(CreditsScroll, panelText, scrollbarCredit, nextButton, arrowButton)
