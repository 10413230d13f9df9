#include "tools/characters/pose.h"

Pose Between(const Pose& from, const Pose& to, double t) {
  Pose pose = t > 0 ? to : from;
  auto mix = [t](auto a, auto b) { return a + (b - a) * decltype(a)(t); };
  for (size_t i = 0; i < partCount; i++) {
    const Move &a = from.parts[i], &b = to.parts[i];
    pose.parts[i] = {mix(a.turn, b.turn), mix(a.x, b.x),       mix(a.y, b.y),
                     mix(a.wide, b.wide), mix(a.high, b.high), mix(a.bend, b.bend)};
  }
  auto arm = [&](const ArmPose& a, const ArmPose& b) {
    return ArmPose{mix(a.shoulder, b.shoulder), mix(a.elbow, b.elbow), mix(a.hold, b.hold)};
  };
  pose.armBack = arm(from.armBack, to.armBack), pose.armFront = arm(from.armFront, to.armFront);
  pose.look = from.look + (to.look - from.look) * float(t);
  pose.tears = mix(from.tears, to.tears), pose.ball = mix(from.ball, to.ball), pose.glow = mix(from.glow, to.glow);
  return pose;
}
