// The scene's only component of a type, or null. The component is cached, and searched for again after it was
// destroyed.
//   Referee* Referee::Instance() { return SceneInstance<Referee>(); }
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/core/node.h"

template <class T> T* SceneInstance(bool hiddenToo = false) {
  static Global<Ref<T>> found;
  if (!found.value) found = Ref<T>(FindFirst<T>(hiddenToo));
  return found.value.Get();
}
