// The pass phrases and the key pair behind the game's enciphered files. They belong to a build, not to the source:
// the content builder makes them once and lays them beside the data, and a release keeps its own in `fileKeys`.
#pragma once
#include <string>

#include "engine/core/names.h"

struct FileKeys {
  std::string common;     // 76 letters, for every enciphered file
  std::string device;     // 21 letters, for those bound to a device
  std::string fillers;    // 49 letters, no digit and no "+"
  std::string publicKey;  // of the read-only data
  std::string privateKey;
  std::string legacyLastUserPassPhrase;  // 25 letters, opens last logins of old versions; empty: they count as none

  static FileKeys Make();
  static const FileKeys& Get();  // those beside the content; throws when there are none
  static void Use(FileKeys keys);
};
SCENE_RECORD(FileKeys, common, device, fillers, publicKey, privateKey, legacyLastUserPassPhrase)
