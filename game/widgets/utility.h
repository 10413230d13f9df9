// Small help that many screens share.
#pragma once
#include "engine/core/geometry.h"

class TextLabel;

class Utility {
public:
  // Bold, with an outline in that colour: for names over pictures. No label, nothing happens.
  static void SetBoldTextWithOutline(TextLabel* label, Color color);
  static void SetBoldTextWithBlackOutline(TextLabel* label) { SetBoldTextWithOutline(label, {0, 0, 0, 1}); }
};
