#include "game/characters/animation_data.h"

#include <charconv>

static std::string FloatToText(float number) {
  char digits[40];
  return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

std::string AnimationFrameData::ToString() const {
  return "timeFromStart " + FloatToText(timeFromStart) + ", duration " + FloatToText(duration) + ", spriteFile " +
         (sprite ? sprite->path : "null");
}

std::string AnimationEffectFrameData::ToString() const {
  return AnimationFrameData::ToString() + ", baseFrameIndex " + std::to_string(baseFrameIndex);
}

std::string AnimationData::ToString() const {
  std::string text =
      NameOf(characterName) + " - " + NameOf(animationName) + " frameEnd " + NameOf(frameEndType) + "\r\n  Body\r\n";
  for (const auto& frame : bodyFrameData) text += "   " + frame.ToString() + "\r\n";
  text += "  FX\r\n";
  for (const auto& frame : fxFrameData) text += "   " + frame.ToString() + "\r\n";
  return text;
}
