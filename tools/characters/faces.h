// Draws faces: eyes, mouth, brows, lashes, blush and tears.
#pragma once
#include "tools/characters/fighter.h"

struct FacePlaces {
  struct EyePlace {
    double x, y, wide, high;  // `wide` and `high` are half of the eye's size
  };
  EyePlace eyeBack, eyeFront;
  Vec2 mouth;
};
Drawing DrawFace(const Fighter& fighter, const FacePlaces& places, const Pose& pose);
