// The leaderboards over the title screen: the world's or the player's own region's, of one character or of all.
#pragma once
#include "game/foundation/dynamic_panel.h"
#include "game/online/network_ui_menu.h"
#include "game/progression/leader_board_scroll_view.h"
#include "game/widgets/character_select_scroll_view.h"

class LeaderboardPanel : public DynamicUISingleton<LeaderboardPanel> {  // keeps its rows until the scene ends
public:
  void PlayShowAnim() override;
  void PlayHideAnim() override;

private:
  Ref<Group> alphaGroup;

  SCENE_COMPONENT(LeaderboardPanel, DynamicUISingleton<LeaderboardPanel>)
};

class LeaderboardCtrl : public Component {  // what is chosen, and the board that belongs to it
public:
  void OnWorldClick(bool isOn);
  void OnRegionClick(bool isOn);
  void OnCharSelectionChanged(CharacterNameID cid);
  void UpdateLeaderboard() { FetchLeaderboardData(currentType); }
  void Reposition() { leaderboardView->Reposition(); }
  void FindMatch();   // on an empty board: the way to be the first
  void SignInAnew();  // the server shows nothing to whom it no longer knows

  // A long list, to see how a full board looks.
  static std::vector<LeaderBoardItemData> GetFakeData(CharacterNameID cid, const LeaderboardType& type);

  void OnEnable() override;
  void OnStart() override;

private:
  void FetchLeaderboardData(const LeaderboardType& type);
  void Show(bool complete, const std::vector<LeaderBoardItemData>& rows);
  void ShowOnly(Node* part);  // of the list and what stands in its place

  LeaderboardType currentType;
  bool isFetchingData = false, showsSamples = false;  // for developers: without a server
  Ref<LeaderBoardScrollView> leaderboardView;
  Ref<CharacterSelectScrollView> charSelectionView;
  Ref<Label> regionName;
  Ref<Node> regionButton;  // only for players who have a region
  Ref<Node> loadingPanel, emptyPanel, lostPanel, signedOutPanel;
  Ref<Image> leader;  // whoever stands on top

  SCENE_COMPONENT(LeaderboardCtrl, Component)
};

using BPLeaderBoardPanel = LeaderboardCtrl;

class NetworkUI_LeaderboardsMenu : public NetworkUIMenu {  // the same one as a page of the online hub
  void OnShow() override { bpLeaderBoard->Reposition(); }

  Ref<LeaderboardCtrl> bpLeaderBoard;

  SCENE_COMPONENT(NetworkUI_LeaderboardsMenu, NetworkUIMenu)
};
