// The card of what was newly unlocked for the profile: all its pictures and titles at once, until it is closed.
#pragma once
#include "engine/ui/button.h"
#include "game/foundation/dialog_manager.h"
#include "game/progression/unlocked_items.h"

void AfterVerdict(std::function<void()> next);  // the words that say who won are read before a card lies over them

class UnlockableCollection : public Component, public PanelOnSheet {
public:
  static inline Global<bool> IsProcessing{false};  // until it is closed

  // Nothing for those who aren't signed in, nor between ranked matches.
  static void Setup(CharacterNameID charID);
  // Between the end of a battle and its result: of the player's character.
  static void DisplayNewUnlocksOneByOne(std::function<void()> result = [] {});

  // The same for a card that has more to tell. Everything is told once.
  static UnlockedItems::News TakeNews(CharacterNameID charID);

  void Close();

  Button* BackButton() override { return closeButton.Get(); }

  void OnDestroy() override { IsProcessing = false; }  // also when its scene ends first

private:
  static UnlockableCollection* Instance();
  static void ShowCard(const UnlockedItems::News& news, std::function<void()> closed);
  void Fit();

  Ref<UnlockedItems> items;
  Ref<Node> card;
  Ref<Button> closeButton;
  std::function<void()> onClosed;

  SCENE_COMPONENT(UnlockableCollection, Component)
};
