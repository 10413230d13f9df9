// For tests that check every screen: the scenes that players see, and the controls that can be touched.
#pragma once
#include <string>
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/touch_router.h"

inline const std::vector<std::string> screens{"QuickPlay",
                                              "Menu_Title_Screen",
                                              "OfflineTitleScreen",
                                              "Scene_PlayerChoose",
                                              "Scene_LoadLevels",
                                              "CharacterSelect",
                                              "SelectStage",
                                              "NetworkLobbyNew",
                                              "NetworkLobby",
                                              "SignIn",
                                              "SignUp",
                                              "Shop_Scene",
                                              "Shop_Backgrounds",
                                              "Scene_Characters",
                                              "Scene_GetPearl",
                                              "Scene_VIP",
                                              "Main_Gallery",
                                              "StoryPanels",
                                              "PracticeModeCharacterSelect",
                                              "MVC_GameScene",
                                              "PlayScene",
                                              "PlaySceneVs"};

inline std::vector<Control*> TouchableControls() {
  auto all = FindAll<Control>();
  const Box screen{{0, 0}, *screenSize};
  std::erase_if(all, [&](Control* one) {
    return !one->Usable() || !Reachable(one->node) || !screen.Contains(ScreenBox(one->node).Middle());
  });
  return all;
}
