// Between login and title screen: downloads the player's record, completes missing values, and opens the title screen.
#pragma once
#include <string>

#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/ui/label.h"
#include "game/widgets/loading_bar.h"

class DialogPanel;

class DataFetchCtrl : public Component {
public:
  static constexpr const char *nextScene = "Menu_Title_Screen", *prevScene = "SignIn";

  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void StartDataRetrieval();
  void OnDataDownloadStep(float process, const std::string& exc);
  void OnAllDataDownloaded();
  void CompleteRecord();
  void ReadOlderAccount();  // takes name and country from data that an older version of the game has saved
  void ApplyRecord();
  void AnimateEntrance();
  void MoveToBack() { MoveToScene(prevScene); }
  void MoveToScene(const std::string& sceneName);
  Routine LoadNextAsync();
  Routine DataFetchTimeoutMonitor(int timeOutTime);

  Ref<Label> stateText;
  Ref<LoadingBar> loadingBar;
  Ref<Clip> bgm;
  Ref<DialogPanel> timeoutDialog;  // shown when the download takes too long
  bool failed = false;             // an error is shown, and the player can only go back

  SCENE_COMPONENT(DataFetchCtrl, Component)
};
