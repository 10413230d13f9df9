// Covers a match in one house while the other device is not heard. Nothing is played meanwhile.
#pragma once
#include <string>

#include "engine/core/component.h"

class NetworkDelayOverlay : public Component {
public:
  static void StartWaiting(const std::string& message);
  static void StopWaiting();
  static bool IsWaiting();  // never without a link between two devices
  void Leave();             // for who won't wait any longer

  SCENE_COMPONENT(NetworkDelayOverlay, Component)
};
