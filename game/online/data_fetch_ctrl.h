// Between the login and the title screen: fetches the player's record, completes what older accounts lack, and leads
// on.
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
  void ReadOlderAccount();  // of the game before this one: its name and country
  void ApplyRecord();
  void Enter();
  void MoveToBack() { MoveToScene(prevScene); }
  void MoveToScene(const std::string& sceneName);
  Routine LoadNextAsync();
  Routine DataFetchTimeoutMonitor(int timeOutTime);

  Ref<Label> stateText;
  Ref<LoadingBar> loadingBar;
  Ref<Clip> bgm;
  Ref<DialogPanel> stuck;  // what it asks when it takes too long
  bool failed = false;     // the player knows, and can only go back

  SCENE_COMPONENT(DataFetchCtrl, Component)
};
