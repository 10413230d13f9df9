// The online hub: beside its side bar one page is shown at a time, and a wave washes over the middle when they change.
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
  static void SelectMenu(MenuType menu);   // as if its row had been touched
  void ShowMenu(MenuType menu);            // the last one counts when two follow at once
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

  static inline Global<bool> m_FirstTimeOpeningNetworkMode{true};  // since the game was started
  static inline Global<MenuType> shownLast{Main};

  std::vector<Ref<NetworkUIMenu>> m_MenuList;
  Ref<NetworkUISidebar> m_Sidebar;
  Ref<Node> m_SidebarRankedButton;        // what swells on the first visit
  Ref<Node> m_CharacterInformationPanel;  // the small card; some pages show all that stands on it
  Ref<Image> m_TransitionImage;
  Ref<Material> m_GradientMaterial;  // the light in the water
  Ref<Label> m_MenuTitleText, m_MenuDescriptionText;
  bool canRefreshDescText = true;  // not while an opponent is looked for
  Sequence m_Sequence;

  SCENE_COMPONENT(NetworkUIController, Component)
};
SCENE_ENUM(NetworkUIController::MenuType, PreviousScene, None, Main, Casual, Ranked, SelectStage, Leaderboards,
           Customization, Stats)
