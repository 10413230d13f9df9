// What stands in a character's file below `characters/`, for the game that reads it and the tool that writes it:
// which pictures each movement shows for how long, and texts such as the lists of voices.
#pragma once
#include <map>

#include "engine/core/names.h"

struct CharacterBundleFile {
  struct Frame {
    std::string picture;
    float seconds = 0.1f;
  };
  struct Movement {
    float speed = 1;
    bool loops = false;
    std::vector<Frame> body, effects;
    int effectsFrom = -1;  // frame of the body
    bool holdsLastEffect = false;
  };
  std::map<std::string, Movement> movements;  // by state: "ATTACK_CHARGE"
  Movement atEase;                            // in place of IDLE where fighters are picked: larger, with all they own
  std::map<std::string, std::string> texts;   // by name
};
SCENE_RECORD(CharacterBundleFile::Frame, picture, seconds)
SCENE_RECORD(CharacterBundleFile::Movement, speed, loops, body, effects, effectsFrom, holdsLastEffect)
SCENE_RECORD(CharacterBundleFile, movements, atEase, texts)
