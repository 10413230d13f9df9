// The one component of its kind that a scene has, or null. It is looked for once, and again when it is gone.
//   Referee* Referee::Instance() { return OfScene<Referee>(); }
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/core/node.h"

template <class T> T* OfScene(bool hiddenToo = false) {
  static Global<Ref<T>> found;
  if (!found.value) found = Ref<T>(FindFirst<T>(hiddenToo));
  return found.value.Get();
}
