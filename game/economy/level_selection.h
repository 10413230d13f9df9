// Chooses what public matches are played for: every level there is, five to a page, and the road of wins that opens
// them. Closed levels say what opens them, those that are too dear where to get more.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"

struct WagerData;

class WagerLevelCard : public Component {  // one level
public:
  int level = 1;
  Ref<Toggle> toggle;
  Ref<Button> overlay;  // over what can't be chosen; says why

  WagerLevelCard* CopyFor(const WagerData& level) const;  // beside this one
  void Refresh();

private:
  Ref<Image> back;
  Ref<Node> open, closed, getMore;
  Ref<Label> number, wager, price, wins, more;
  std::vector<Ref<Image>> coins;

  SCENE_COMPONENT(WagerLevelCard, Component)
};

class WagerRoadStop : public Component {  // one level on the road of wins
public:
  void Show(const WagerData& level);

private:
  Ref<Image> dot;
  Ref<Node> lock;
  Ref<Label> number, wins;

  SCENE_COMPONENT(WagerRoadStop, Component)
};

class StakeSign : public Component {  // what the ranked match in hand is played for, until it begins
public:
  void OnEnable() override;

private:
  Ref<Node> plate;  // hidden in other matches
  Ref<Image> coin;
  Ref<Label> wager, price;

  SCENE_COMPONENT(StakeSign, Component)
};

class LevelSelection : public Component {
public:
  bool isExpressWager = false;  // there is no time to go and get more
  bool opened = false;          // from the start, and for good

  void Open();
  void Close();
  void Refresh();  // looks that lower the stake are sold in the lobby, too

  // Before each search. True: the purse is too small, and here is more; who wants none plays for what he can pay.
  static bool IsTooDearAndOffersMore();

  void ShiftRight() { SetScrollIndex(scrollIndex + pageSize); }
  void ShiftLeft() { SetScrollIndex(scrollIndex - pageSize); }

  void OnStart() override;
  void OnEnable() override;

private:
  static constexpr int pageSize = 5;

  void MakeCards();
  void CheckForNewLevelUnlocks();
  void OnCurrencyChanged();
  void ShowRoad();
  void ShowChoice();
  void Choose(const WagerData& level);
  void Explain(const WagerData& level) const;
  void SetScrollIndex(int index);

  Ref<WagerLevelCard> m_levelButton;
  Ref<WagerRoadStop> roadStop;
  Ref<Node> sheet, m_shiftRight, m_shiftLeft;
  Ref<ScrollView> scrollView;
  Ref<Image> currency, roadFill;
  Ref<Label> m_wager, m_price, nextLevel, totalWins;
  std::vector<Ref<WagerLevelCard>> cards;
  std::vector<Ref<WagerRoadStop>> stops;
  int scrollIndex = 0;

  SCENE_COMPONENT(LevelSelection, Component)
};
