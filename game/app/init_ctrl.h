// The first scene: wakes the services one by one, a frame for each, and decides where the player goes.
#pragma once
#include "engine/core/component.h"

class Label;

class InitCtrl : public Component {
public:
  void OnStart() override;

private:
  Routine StartUp();
  void LogDiff(const std::string& info);

  // The way online. Each step leads to the next, and every failure to a screen that can be played on.
  void OnConnectionTestResult(bool isConnect);
  void OnFetchRemoteConfigDone(bool success);
  void OnGameVersionCheckPass();
  void OnServerListLoaded();
  void TryAutoLogin();
  void LogInAgain(bool endsMatch);
  void GoToOfflineModeWithRedirectMsg();

  Ref<Label> stateTxt;
  float patience = 20;  // seconds for the server's clock

  SCENE_COMPONENT(InitCtrl, Component)
};

// A shorter start, for a scene that needs no services: the first lesson once, then the title.
class LoadScreenCanvas : public Component {
public:
  void OnStart() override;

  SCENE_COMPONENT(LoadScreenCanvas, Component)
};
