// The online hub: a side bar and one page beside it, with a short transition between pages.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/motion/tween.h"

class Image;
class Label;
class Material;
class NetworkUIMenu;
class NetworkUISidebar;

class NetworkUIController : public Component {
public:
  enum MenuType { PreviousScene, None, Main, Casual, Ranked, SelectStage, Leaderboards, Customization, Stats };

  static NetworkUIController* Instance();  // null outside the lobby
  static void SelectMenu(MenuType menu);   // like a click in the side bar
  void ShowMenu(MenuType menu);            // a second call during the transition replaces the first one
  bool Searching() const { return !canRefreshDescText; }

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;

private:
  void PopulateList();
  void ResetTransition();
  void ChangeTo(MenuType menu);
  void Introduce(const NetworkUIMenu& menu);
  void ShowCard(bool on);
  void MarkRankedButton();
  void UnmarkRankedButton();
  void OnNetworkProcessing(bool enable);

  // False after the first visit since the game was started.
  static inline Global<bool> m_FirstTimeOpeningNetworkMode{true};
  static inline Global<MenuType> shownLast{Main};

  std::vector<Ref<NetworkUIMenu>> m_MenuList;
  Ref<NetworkUISidebar> m_Sidebar;
  Ref<Node> m_SidebarRankedButton;        // pulses on the first visit
  Ref<Node> m_CharacterInformationPanel;  // a small card, hidden on pages with a title
  Ref<Image> m_TransitionImage;
  Ref<Material> m_GradientMaterial;  // the background's gradient
  Ref<Label> m_MenuTitleText, m_MenuDescriptionText;
  bool canRefreshDescText = true;  // false during a search
  Sequence m_Sequence;

  SCENE_COMPONENT(NetworkUIController, Component)
};
SCENE_ENUM(NetworkUIController::MenuType, PreviousScene, None, Main, Casual, Ranked, SelectStage, Leaderboards,
           Customization, Stats)
