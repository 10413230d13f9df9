// What the game loads by path: pictures, sounds, fonts, data, templates. Loaded when first asked for, then shared.
// A kind of asset is a class with a loader beside it: `std::unique_ptr<Clip> LoadAsset(const std::string& path,
// Clip*)`.
#pragma once
#include <memory>
#include <string>
#include <typeinfo>

#include "engine/core/object.h"
#include "engine/resources/files.h"

class Asset : public Object {
public:
  std::string path;        // "Kit/ButtonYellow", without folder of the content or ending
  bool isStandIn = false;  // there is none of that path: this one is seen in its place

  // Gives back memory that its next use loads again by itself: pages of pictures, samples of sounds.
  virtual void Shrink() {}
};

// The asset of that path; null, and one line in the log, when there is none. Asking again costs a look-up.
// The loader gives null when nothing has that path, and throws when what is there can't be used.
template <class T>
T* Get(const std::string& path);

void Release(Asset* asset);  // Refs to it read as none, and the next Get loads it anew
void ReleaseUnused();        // lets every asset shrink; those in use right now keep what they need
void ForgetMissing();        // looks again for what was not there, since files were added

// A file of the content as it stands: "GameData/MusicData" or "GameData/MusicData.json".
class TextFile : public Asset {
public:
  std::string text;
};
std::unique_ptr<TextFile> LoadAsset(const std::string& path, TextFile*);

// ---- insides
using AssetLoader = std::unique_ptr<Asset> (*)(const std::string& path);
Asset* FindAsset(const std::type_info& type, const std::string& path, AssetLoader load);

template <class T>
T* Get(const std::string& path) {
  return static_cast<T*>(FindAsset(typeid(T), path, [](const std::string& path) -> std::unique_ptr<Asset> {
    return LoadAsset(path, static_cast<T*>(nullptr));
  }));
}
