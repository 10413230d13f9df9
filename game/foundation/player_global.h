// A Global that belongs to the signed-in player. It is reset when the player's record is unloaded or reloaded: the next
// player must not inherit the value, and another device may have changed the data behind it.
#pragma once
#include "engine/core/global.h"

void AddPlayerReset(std::function<void()> forget);
void ResetPlayerGlobals();  // called when the record is unloaded

template <class T> class PlayerGlobal : public Global<T> {
public:
  template <class... Args> explicit PlayerGlobal(Args... first) : Global<T>(first...) {
    AddPlayerReset([this, first...] { this->value = T(first...); });
  }
  using Global<T>::operator=;
};
