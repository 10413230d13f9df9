// One movement of an animation, read from a text file under `animations/`:
//
//   length 1.6                     without it: up to the last key
//   loop
//   frames 12: Battle/Whirl1 Battle/Whirl2 Battle/Whirl3               so many a second
//   position of Finger: 0 0 0, 0.5 30 -10 InOutSine, 1 0 0             time, value, and how it gets there
//   color of Finger/Glow: 0 #ffffff00, 0.2 #ffffff
//   Fish.speed: 0 0, 2 30                                              of that component, where others have one too
//   at 0.5: shootInHowToShoot 3                                        calls a method, with a number if it takes one
//
// Whatever a scene file may set can be moved: position, depth, angle, scale, active, and any number, point, colour,
// flag or picture of the components there. Pictures and flags change at their key, all else goes smoothly.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/picture.h"
#include "engine/motion/ease.h"

class AnimationClip : public Asset {
public:
  struct Key {
    float time = 0;
    std::array<float, 4> numbers{};
    Ref<Picture> picture;
    Ease ease = Ease::Linear;
  };
  enum class Kind : uint8_t { Number, Point, Color, Flag, Picture };
  struct Track {
    std::string child;  // path below the animated node; empty: itself
    std::string property;
    Kind kind = Kind::Number;
    std::vector<Key> keys;  // by time, at least one

    // From "0 0.3, 0.2 1 OutBack, 1 0". Throws std::runtime_error that says what is wrong.
    static Track Read(const std::string& property, const std::string& keys);
    std::array<float, 4> NumbersAt(float time) const;
    const Key& KeyAt(float time) const;  // the last one not after it
  };
  struct Call {
    float time;
    std::string method;
    int number = 0;
  };

  float length = 0;
  bool loops = false;
  std::vector<Track> tracks;
  std::vector<Call> calls;  // by time

  static std::unique_ptr<AnimationClip> Read(const std::string& text, const std::string& file);  // file: for messages
};
std::unique_ptr<AnimationClip> LoadAsset(const std::string& path, AnimationClip*);
