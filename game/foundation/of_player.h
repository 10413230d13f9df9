// A Global of whoever plays: it also returns to its first value when their record is put away or read anew, so that
// nothing of one player is met by the next, nor of an old record beside what was done at another device.
#pragma once
#include "engine/core/global.h"

void OnPlayerLeaves(std::function<void()> forget);
void ForgetPlayer();  // called with the record

template <class T> class OfPlayer : public Global<T> {
public:
  template <class... Args> explicit OfPlayer(Args... first) : Global<T>(first...) {
    OnPlayerLeaves([this, first...] { this->value = T(first...); });
  }
  using Global<T>::operator=;
};
