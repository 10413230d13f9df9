// The ways to play as a ring of cards: a swipe, an arrow or an arrow key brings the next one to the middle, and a touch
// there goes in.
#pragma once
#include "engine/core/component.h"
#include "engine/core/geometry.h"

class Button;
class ExpressMusselPurchaseCanvas;
class Image;

class ModeSelect : public Component {
public:
  static constexpr float MIDDLE_BUTTON_SCALE = 1, SIDE_BUTTON_SCALE = 0.8f, HIDE_BUTTON_SCALE = 0;
  enum Slot { LEFT, MIDDLE, RIGHT };

  void LeftSwipe() { Turn(-1); }
  void RightSwipe() { Turn(1); }

  void PlayClicked();       // the card in the middle
  void AdventureClicked();  // takes a mussel
  void InterNetLobbyClicked();
  void QuickDuelClicked();
  void NetworkLobbyClicked();  // two devices in one house
  void VersusClicked();        // two players on this device
  void PracticeClicked();
  void BackButtonClicked();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void Turn(int direction);
  bool SizeMiddle();  // true when it changes
  void UpdateSwipeMovement();
  void MoveCard(size_t slot, Node* stage);
  void DelayMiddleInteractable();
  bool HasMussel();  // or offers some
  void EnterAdventure();
  void TestConnection();
  void EnterOnline(const std::string& lobby, bool looksForMatch);
  void GrowOverScreen();  // the chosen card
  void WaitForFourFrames(const std::string& scene, bool autoHide);

  std::vector<Ref<Button>> testimages;           // the cards, from the left one on; the fourth and later ones wait
  Ref<Node> leftStage, middleStage, rightStage;  // where those in sight stand
  std::vector<Ref<Image>> dots;                  // one for each card, the first for the one that opens in the middle
  Ref<Node> below, playSign, quickDuel, backButton;
  Ref<Button> online;     // its card
  Ref<Image> BackGround;  // sways between two colours
  Color BGColor1, BGColor2;
  Ref<ExpressMusselPurchaseCanvas> outOfLives;
  bool enableSwipe = true, offline = false, leaving = false;
  float middleScale = MIDDLE_BUTTON_SCALE;
  size_t chosen = 0;  // its dot

  SCENE_COMPONENT(ModeSelect, Component)
};
