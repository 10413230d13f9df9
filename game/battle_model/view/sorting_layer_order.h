// What stands before what in a battle: the drawing order of sprites and canvases.
#pragma once

enum SortingLayerOrder {
  BACKGROUND = 0,
  BATTLEGRID = 1,
  CHARACTER_BASE = 2,
  WHIRLPOOLS = 3,
  BUBBLE_TRAIL = 4,
  BUBBLES = 5,
  PARTICLES = 6,
  BUBBLES_SPECIAL = 7,
  LINERENDERER = 8,
  CHARACTER = 9,
  EFFECT_OVER_CHARACTER = 10,
  DYNAMIC_MESSAGES = 11,
  CONTROLS = 12,
  UI_OVERLAY = 13,
  SCORE = 14,
  CHARACTER_REVENGE = 16,
  MENU_OVERLAY = 17,
  MENU_OVERLAY_PARTICLES = 18,
};
