// Covers a match in one house while the other device is not heard. Nothing is played meanwhile.
#pragma once
#include <string>

class NetworkDelayOverlay {
public:
  static void StartWaiting(const std::string& message);
  static void StopWaiting();
  static bool IsWaiting();  // never without a link between two devices
};
