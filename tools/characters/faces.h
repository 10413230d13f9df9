// Draws faces: eyes, mouth, brows, lashes, blush and tears.
#pragma once
#include "tools/characters/fighter.h"

struct FacePlaces {
  struct EyePlace {
    double x, y, wide, high;  // half the eye's width and height
  };
  EyePlace eyeBack, eyeFront;
  Vec2 mouth;
};
Drawing DrawFace(const Fighter& fighter, const FacePlaces& places, const Pose& pose);
