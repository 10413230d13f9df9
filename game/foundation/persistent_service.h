// Global services: one component on its own node, created on first use and kept across scenes. PersistentService makes
// an empty node for it, PersistentPanel loads a panel that contains it.
#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/core/node.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

template <class T> T* PersistentService(Global<Ref<T>>& instance, const std::string& nodeName) {
  if (auto found = instance.value.Get()) return found;
  auto node = new Node(nodeName);
  KeepAcrossScenes(node);
  auto made = node->Add<T>();
  instance = Ref<T>(made);
  return made;
}

template <class T> T* PersistentPanel(Global<Ref<T>>& instance, const std::string& path) {
  if (auto found = instance.value.Get()) return found;
  auto panel = Instantiate(path);
  KeepAcrossScenes(panel);
  instance = Ref<T>(panel->Get<T>());
  return instance.value.Get();
}
