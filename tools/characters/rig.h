// The four bodies, and how a fighter is dressed, posed and drawn on one of them.
#pragma once
#include "tools/characters/faces.h"

// Outline of the head, its lit side, rim and shine; fins; places of the face and the joints.
struct Body {
  struct Fin {
    Part part;
    const char *way, *folds;
    Vec2 pivot;
  };
  struct Tail {
    Points line;
    double hip, middle, tip;  // widths
    const char *fin, *folds;
    Vec2 finPivot;
  };
  const char *head, *lit, *rim, *shine;
  Vec2 dot;
  std::vector<Fin> fins;
  FacePlaces face;
  Vec2 hat, shoulderBack, shoulderFront;
  bool pointed;  // as squids are: thin legs, hands like leaves, round pupils
  std::optional<Tail> tail = {};
};
const Body& Of(Build build);

Drawing Moved(const Drawing& drawing, const Move& move, Vec2 pivot);

Pose PoseOf(const Fighter& fighter);  // as it stands in portraits
Drawing Draw(const Fighter& fighter, const Pose& pose);
