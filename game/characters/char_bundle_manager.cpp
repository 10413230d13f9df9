#include "game/characters/char_bundle_manager.h"

#include <chrono>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "game/characters/character_asset_loader.h"
#include "game/foundation/persistent_service.h"

CharBundleManager* CharBundleManager::GetInstance() { return PersistentService(instance, "CharBundleManager"); }
bool CharBundleManager::Exists() { return bool(instance.value); }

CharBundleManager::Slot& CharBundleManager::SlotOf(CharacterNameID id) {
  if (size_t(id) >= slots.size()) throw std::invalid_argument("There is no character " + std::to_string(int(id)));
  return slots[size_t(id)];
}

CharacterBundle* CharBundleManager::GetAssetBundle(CharacterNameID charID, CharacterAssetLoader* loaderRef,
                                                   bool firstCall) {
  Slot& slot = SlotOf(charID);
  if (firstCall) {
    slot.loaderReferences.push_back(loaderRef);
    slot.isUnreadable = false;  // retries after a failure
  }
  if (!slot.bundle && !slot.isUnreadable && MayLoadInThisFrame()) LoadAssetBundle(charID);
  return slot.isUnreadable ? &emptyBundle : slot.bundle.get();
}

// Limits the loading time in each frame, so that a screen full of characters doesn't freeze the game.
bool CharBundleManager::MayLoadInThisFrame() {
  constexpr double MAX_SECONDS = 0.006;
  if (std::exchange(lastFrame, now.frame) != now.frame) loadingTime = 0;
  return loadingTime <= MAX_SECONDS;
}

void CharBundleManager::LoadAssetBundle(CharacterNameID charID) {
  const auto start = std::chrono::steady_clock::now();
  Slot& slot = SlotOf(charID);
  const std::string path = CharacterBundle::PathOf(charID);
  try {
    slot.bundle = LoadAsset(path, static_cast<CharacterBundle*>(nullptr));
    if (!slot.bundle) LogError("There is no " + path);
  } catch (...) {
    LogCaught(path);
  }
  slot.isUnreadable = !slot.bundle;
  loadingTime += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

std::string CharBundleManager::GetBundlePath(CharacterNameID charID) {
  return ContentFile(CharacterBundle::PathOf(charID) + ".json");
}

CharacterAssetLoader* CharBundleManager::GetOrCreateLoader(CharacterNameID id) {
  for (auto& loader : GetInstance()->SlotOf(id).loaderReferences)
    if (loader) return loader.Get();
  return (new Node(NameOf(id) + "_Asset_Loader"))->Add<CharacterAssetLoader>();
}

CharacterAssetLoader* CharBundleManager::FindReadyLoader(CharacterNameID id) {
  Slot& slot = GetInstance()->SlotOf(id);
  for (auto& loader : slot.loaderReferences)
    if (slot.bundle && loader && loader->ready && loader->bundle == slot.bundle.get()) return loader.Get();
  return nullptr;
}

void CharBundleManager::RemoveAssetLoader(CharacterAssetLoader* loader) {
  if (!loader || !Exists() || loader->charID == CharacterNameID::UNKNOWN) return;
  std::erase_if(instance->SlotOf(loader->charID).loaderReferences,
                [loader](auto& one) { return !one || one == loader; });
}

void CharBundleManager::UnloadUnusedAssets(CharacterNameID, CharacterAssetLoader* loaderRef) {
  RemoveAssetLoader(loaderRef);
  UnloadUnusedAssets();
}

void CharBundleManager::UnloadUnusedAssets() {
  if (now.real < lastReleaseTime + 5) return;
  lastReleaseTime = now.real;
  ReleaseUnused();
}

void CharBundleManager::UnloadAll() {
  for (Slot& slot : slots) slot.bundle.reset();
}

SCENE_NAMES(CharBundleManager)
