// The rows of a leaderboard: who stands where, with how many points.
#pragma once
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/characters/character_avatar_controller.h"
#include "game/player_data/firebase_db_leaderboards.h"

class NameText;

class LeaderBoardScrollViewItem : public Component {
public:
  void Setup(const LeaderBoardItemData* entry);  // none: hidden

private:
  Ref<Image> rankImage, flagImage;
  Ref<Node> first;  // the gold behind the one on top
  Ref<NameText> nameTxt;
  Ref<Label> rankNumTxt, bpTxt;
  Ref<CharacterAvatarController> avatarController;
  Ref<Group> canvasGroup;

  SCENE_COMPONENT(LeaderBoardScrollViewItem, Component)
};

class LeaderBoardScrollView : public Component {
public:
  void Init(const std::vector<LeaderBoardItemData>& list);  // highest first; those without points are left out
  void Reposition() { scrollView->SetPosition({0, 1}); }    // to the top

  std::vector<LeaderBoardItemData> dataList;  // as shown

  void OnCreate() override;

private:
  Ref<ScrollView> scrollView;
  Ref<Node> scrollBar;  // only while there is something to scroll
  Ref<LeaderBoardScrollViewItem> itemTemplate;
  std::vector<Ref<LeaderBoardScrollViewItem>> items;

  SCENE_COMPONENT(LeaderBoardScrollView, Component)
};
