// Draws a fighter on one of the four bodies, in any pose.
#pragma once
#include "tools/characters/faces.h"

// The shape of a body: SVG paths of head and fins, and the positions of face and joints.
struct Body {
  struct Fin {
    Part part;
    const char *path, *folds;
    Vec2 pivot;
  };
  struct Tail {
    Points line;
    double hip, middle, tip;  // width at the hip, in the middle and at the tip
    const char *fin, *folds;
    Vec2 finPivot;
  };
  const char *head, *lit, *rim, *shine;
  Vec2 dot;
  std::vector<Fin> fins;
  FacePlaces face;
  Vec2 hat, shoulderBack, shoulderFront;
  bool pointed;  // squid-like: thin limbs, leaf-shaped hands, round pupils
  std::optional<Tail> tail = {};
};
const Body& BodyOf(Build build);

Drawing Moved(const Drawing& drawing, const Move& move, Vec2 pivot);

Pose PoseOf(const Fighter& fighter);  // the fighter's own stance and expression; other poses are based on it
Drawing Draw(const Fighter& fighter, const Pose& pose);
