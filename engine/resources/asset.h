// What the game loads by path: pictures, sounds, fonts, data, templates. Loaded once, kept until released.
#pragma once
#include <string>

#include "engine/core/object.h"

class Asset : public Object {
public:
  std::string path;  // "Kit/ButtonYellow", without folder of the content or ending
};

// The asset of that path; null, and one line in the log, when there is none. Asking again costs a look-up.
// Each kind of asset brings its own `T* LoadAsset(const std::string& path, T*)` beside its class.
template <class T> T* Get(const std::string& path);
void ReleaseUnused();                      // those that no Ref, scene or component holds
std::string ContentFile(const std::string& path);  // where a built file of the content lies on disk
