// Gathers what changed in the player's records and sends it to the cloud together, half a second after the last change,
// and at once when the game is paused or closed. What belongs to one account is never sent to another. One update is on
// its way at a time, so that the last word stays the last.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/component.h"
#include "game/player_data/stored.h"
#include "services/cloud/cloud_database.h"

class FirebaseDB_Cache : public Component {
public:
  using OnResult = std::function<void(bool success, const CloudError& error)>;  // an error may come with a success

  static void AddToCache(const std::string& path, const DataStructs::PlainValue& data);
  static void Save();                             // half a second after the last call, a second at most after the first
  static void SaveCache(OnResult onResult = {});  // now, or after the one that is on its way
  static void SaveNow();                          // there may be no later, nor an answer to what is on its way
  static void CleanCache();
  static void EnableSaveCache(bool enable);  // off: changes are kept and wait
  static void EnableCache(bool enable);      // off: changes are not even kept
  static const std::map<std::string, DataStructs::PlainValue>& Pending();

  class Pause {  // while one lives, changes are not taken in
  public:
    Pause();
    ~Pause();
    static bool On();
  };

  void OnCreate() override;
  void OnFrame() override;

private:
  static FirebaseDB_Cache* saveExecutor();
  static void SaveCacheInternal();
  static void SendPending();

  SCENE_COMPONENT(FirebaseDB_Cache, Component)
};
