// The screens that a player meets, by the names of their scenes: for tests that look at all of them.
#pragma once
#include <string>
#include <vector>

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
