// How pictures are coloured beyond a plain tint: gradient, brightness, flash, moving pattern, added light.
// Values have names, so that tweens and scene files reach them. Materials cost no draw calls of their own.
#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/core/geometry.h"
#include "engine/resources/asset.h"

class Material : public Asset {
public:
  Color top, bottom;     // "_Color", "_Color2": a gradient over the height of the picture
  float brightness = 1;  // "_Brightness"
  float flash = 0;       // "_FlashAmount": 1 is all flash colour and no picture
  Color flashColor;      // "_FlashColor"
  Vec2 offset;           // "_OffsetX", "_OffsetY": the picture moves within its frame and comes in again behind
  float glow = 0;        // "_Glow": 1 adds its light to what is behind instead of covering it

  // By name; an unknown one is an error that lists those there are.
  float GetFloat(const std::string& name) const;
  void SetFloat(const std::string& name, float value);
  void SetColor(const std::string& name, Color value);

  std::unique_ptr<Material> Copy() const;  // for one thing alone; the asset itself is shared by all
};

// "Sprites/Default" and "Sprites/SpriteWithFlash" are plain ones; others are text files under `materials/`, a name and
// its value on each line: "_Color #ff8a5c".
std::unique_ptr<Material> LoadAsset(const std::string& path, Material*);
