// Services that live as one component on a node of its own, kept across scenes: found or made when first asked for.
#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/core/node.h"
#include "engine/scene/scene.h"

template <class T> T* KeptService(Global<Ref<T>>& instance, const std::string& nodeName) {
  if (auto found = instance.value.Get()) return found;
  auto node = new Node(nodeName);
  KeepAcrossScenes(node);
  auto made = node->Add<T>();
  instance = Ref<T>(made);
  return made;
}
