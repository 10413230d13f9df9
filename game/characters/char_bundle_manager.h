// Keeps what characters bring once it was read, for the rest of the run. Screens ask a CharacterAssetLoader for it.
#pragma once
#include <array>

#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/characters/character_bundle.h"

class CharacterAssetLoader;

class CharBundleManager : public Component {
public:
  static CharBundleManager* GetInstance();
  static bool Exists();

  // Null as long as it isn't there: ask again in the next frame. A bundle that can't be read is logged, replaced by
  // one that holds nothing, and read again when the next loader asks. Throws for ids without a character.
  CharacterBundle* GetAssetBundle(CharacterNameID charID, CharacterAssetLoader* loaderRef, bool firstCall);
  static std::string GetBundlePath(CharacterNameID charID);  // where it lies on disk

  static CharacterAssetLoader* GetOrCreateLoader(CharacterNameID id);
  static CharacterAssetLoader* FindReadyLoader(CharacterNameID id);  // null when there is none
  static void RemoveAssetLoader(CharacterAssetLoader* loader);

  // Gives back memory that the next use loads again, at most every five seconds.
  void UnloadUnusedAssets(CharacterNameID charID, CharacterAssetLoader* loaderRef);
  static void UnloadUnusedAssets();
  void UnloadAll();

  void OnDestroy() override { UnloadAll(); }

private:
  struct Slot {
    std::unique_ptr<CharacterBundle> bundle, placeholder;
    std::vector<Ref<CharacterAssetLoader>> loaderReferences;
  };
  Slot& SlotOf(CharacterNameID id);
  void LoadAssetBundle(CharacterNameID charID);

  std::array<Slot, CHARACTER_IDS.size() - 1> slots;  // by id; UNKNOWN has none
  uint64_t frame = 0;                                // in which bundles were last read
  double spent = 0;                                  // seconds, on reading in that frame
  static inline Global<Ref<CharBundleManager>> instance;
  static inline Global<double> lastReleaseTime{-1e9};

  SCENE_COMPONENT(CharBundleManager, Component)
};
