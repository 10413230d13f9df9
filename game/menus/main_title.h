// The buttons of the title screen: where each of them leads.
#pragma once
#include "engine/core/component.h"

// The two modes that need no server, from every title screen.
void StartPractice();      // against the computer
void GoOnWithPractice();   // for who tried the classic battle from there
void StartLocalVersus();   // two players on one device
void ChooseLocalVersus();  // without going there

void EnterOnlineLobby();
void StartAdventure();

class mainTitle : public Component {
public:
  void PracticeClicked() { StartPractice(); }
  void LocalVsClicked() { StartLocalVersus(); }
  void RankingVsClicked() { EnterOnlineLobby(); }
  void AdventureClicked() { StartAdventure(); }
  void waysButton();
  void buttonGallery();
  void leaderboardButton();
  void creditsButton();
  void NewsExpandButtonClicked();

  void OnEnable() override;
  void OnStart() override;

  SCENE_COMPONENT(mainTitle, Component)
};
