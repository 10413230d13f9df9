// A pose: how each body part is turned, moved or scaled, and the expression of the face.
#pragma once
#include <array>
#include <cstdint>

#include "engine/core/geometry.h"

enum class Part : uint8_t {
  Root,
  Body,
  Head,
  Face,
  Neck,
  Torso,
  Back,
  Over,
  Hat,
  FinBack,
  FinFront,
  EyeBack,
  EyeFront,
  Mouth,
  Leg1,
  Leg2,
  Leg3,
  Leg4,
  Leg5,
  Leg1Back,
  Leg5Back,
  Tail,
  TailFin,
};
inline constexpr size_t partCount = size_t(Part::TailFin) + 1;

// A change of one body part: rotation (degrees, clockwise) and scale about its pivot, and a shift by x and y.
struct Move {
  double turn = 0, x = 0, y = 0, wide = 1, high = 1;
  double bend = 0;  // for legs and tails: a rotation that grows towards the tip
};

struct ArmPose {  // 0 hangs down, negative angles point to the front
  double shoulder = 0, elbow = 0;
  double hold = 0;  // angle of the prop in the hand
};

enum class Eye : uint8_t { None, Open, Angry, Fierce, Sly, Cool, Soft, Sad, Worry, Wide, Happy, Shut, Pain, Dizzy };
enum class Mouth : uint8_t { None, Smile, Smirk, Grin, Laugh, Shout, Teeth, Flat, Frown, Wavy, O, Tongue };

struct Eyes {
  Eye back, front;
  Eyes(Eye both) : back(both), front(both) {}
  Eyes(Eye back, Eye front) : back(back), front(front) {}
};

struct Pose {
  std::array<Move, partCount> parts;
  ArmPose armBack, armFront;
  bool armsCrossed = false;  // the back arm is drawn in front of the body
  Eyes eyes = Eye::Open;     // eyes or mouth aren't drawn if the fighter's own are None, as behind sunglasses
  Mouth mouth = Mouth::Smile;
  Vec2 look;         // shift of the pupils from the middle of the eyes
  double tears = 0;  // length of the tears, 0 to 1
  double ball = 0;   // size of the ball of light in the front hand
  double glow = 0;   // brightness of that ball

  Move& operator[](Part part) { return parts[size_t(part)]; }
  const Move& operator[](Part part) const { return parts[size_t(part)]; }
};
// Interpolates between two poses; a share above 1 extrapolates. The face is that of `to`, unless the share is 0.
Pose Between(const Pose& from, const Pose& to, double share);
