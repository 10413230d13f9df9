// Looks to choose from, one cell each, and how many of them are the player's.
#pragma once
#include "engine/core/event.h"
#include "engine/scene/template.h"
#include "engine/ui/label.h"

class CustomItemGroupBase;

class CustomItemSelectGrid : public Component {
public:
  Event<int> OnItemSelect;

  void RebuildItems(std::vector<int> itsIds);
  void Refresh(const CustomItemGroupBase& group, int chosen);
  Node* CellOf(int id) const;

private:
  std::vector<int> ids;  // of the cells, in their order
  Ref<Template> itemTemplate;
  Ref<Label> count;

  SCENE_COMPONENT(CustomItemSelectGrid, Component)
};
