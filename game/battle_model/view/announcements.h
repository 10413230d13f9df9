// The battle's large words: nodes that a scene may lack, each with an animation below it.
#pragma once
#include "engine/graphics/animation/animation.h"

// Of a clock's number in its last seconds: pure red can't be read on the dark face.
inline const Color ALARM = Color::Hex(0xff7a8aff);

inline void Show(const Ref<Node>& text, bool on = true) {
  if (text) text->SetActive(on);
}

inline float LengthOf(const Ref<Node>& text) {
  auto animation = text ? text->InChildren<Animation>(true) : nullptr;
  return animation ? animation->Length() : 0;
}
