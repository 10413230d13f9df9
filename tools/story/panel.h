// A panel of a comic page: a background with fighters and props. The origin is its upper left corner.
#pragma once
#include "tools/characters/fighter.h"
#include "tools/pictures/stage.h"

// The pose and expression of a fighter in a panel. Fields that aren't set keep the fighter's own.
struct PanelPose {
  const char* state = nullptr;  // an animation, shown at its longest frame; null: own stance, with all props
  Eyes eyes = Eye::None;
  Mouth mouth = Mouth::None;
  std::vector<std::pair<Part, Move>> moves = {};
  ArmPose armFront = {};
  bool effects = true;  // draws the animation's effect
  bool floats = false;  // draws no shadow
  bool bare = false;    // draws no hat
};
// The fighter stands on the origin and faces right.
Drawing DrawFighter(CharacterNameID who, const PanelPose& look);

class Panel {
public:
  Panel(double width, double height) : width(width), height(height) {}
  const double width, height;
  Drawing drawing;

  struct View {  // the point of the background that is in the panel's middle, and the zoom
    double x = Stage::middle, y = 400, near = 0.5;
  };
  Panel& SetBackground(const Stage& place, View view, bool crowd = false);
  Panel& Tint(Tone tone, double opacity);
  Panel& Add(double x, double y, const Drawing& what, double size = 1, double turn = 0);
  // Adds a fighter. A negative size mirrors, so that the fighter faces left.
  Panel& AddFighter(CharacterNameID who, double x, double y, double size, const PanelPose& look = {});
  // Adds a fighter who looks over an edge; `hidden` is the height of the invisible part.
  Panel& AddPeekingFighter(CharacterNameID who, double x, double y, double size, double hidden);
  // Adds a speech balloon with its tip at `mouth`. The game writes the text.
  Panel& AddSpeech(double x, double y, double width, double height, Vec2 mouth);
};
