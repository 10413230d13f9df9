// The design of a fighter: skin, costume, face and stance. rig.h draws it on one of four bodies.
// Fighters face right and stand on y 0. They are about 215 high without a hat.
#pragma once
#include "game/foundation/character_name_id.h"
#include "tools/characters/pose.h"
#include "tools/drawing/drawing.h"

enum class Build { Squid, Octopus, Mermaid, Shark };  // the body that a fighter is drawn on

struct Sleeve {
  Paint cloth = "none", cuff = "none";
};

// Clothes are drawn at their place on the body. Props have their origin in the hand and point up.
struct Fighter {
  CharacterNameID id;
  const char* voice;  // name in content/sound/voices.txt
  Build body;
  Tone skin;
  Tone iris = "#2b7fd0";
  Paint brows = "none";
  bool lashes = false, blush = true;
  Tone tail = "#fff";  // only for bodies with a tail
  Vec2 size{1, 1};     // scale of width and height
  Eyes eyes = Eye::Open;
  Mouth mouth = Mouth::Smile;
  ArmPose armBack{48, -40}, armFront{-52, 44};
  std::vector<std::pair<Part, Move>> rest;  // moves of single body parts, added to every pose
  Sleeve sleeve;
  // In drawing order, from back to front, except that `propBack` is behind the torso.
  Drawing back, torso, hair, face, hat, neck, over, propBack, propFront, glove;

  double hatSway = 0.6;  // how far the `hat` drawing swings; 0 if it shows hair or horns instead of a hat
  double backSway = 0;   // how far capes, veils and long hair swing

  // In a battle the front hand throws bubbles, so it can't hold the prop: the back hand takes it, or it isn't shown.
  enum { Takes, Leaves } prop = Takes;
  Drawing inBattle;                // a smaller prop for the back hand in battles
  bool hidesOverInBattle = false;  // `over` isn't drawn in a battle
  double battleSize = 1;           // below 1 for fighters who would cover the rings
};

const std::vector<Fighter>& Cast();  // all fighters, in the order of their ids
const Fighter& FighterOf(CharacterNameID id);
