#include "game/economy/cosmetics/custom_item_select_grid.h"

#include "engine/ui/button.h"
#include "game/economy/cosmetics/custom_item_panels.h"
#include "game/foundation/game_audio.h"

void CustomItemSelectGrid::RebuildItems(std::vector<int> itsIds) {
  ids = std::move(itsIds);
  for (Node* old : node->Children()) Destroy(old);
  for (int id : ids) {
    Node* cell = itemTemplate->Copy(node);
    cell->name = "Item" + std::to_string(id);
    cell->Get<Button>()->click.Add(this, [this, id] {
      GameAudio::PlayButtonSound();
      OnItemSelect.Raise(id);
    });
  }
}

void CustomItemSelectGrid::Refresh(const CustomItemGroupBase& group, int chosen) {
  auto cells = node->Children();
  for (size_t at = 0; at < ids.size(); at++)
    cells[at]->Get<CustomItemSelectGridItem>()->Setup(group, ids[at], ids[at] == chosen);
  const auto owned = std::ranges::count_if(ids, [&](int id) { return group.IsItemUnlocked(id); });
  count->text = std::to_string(owned) + "/" + std::to_string(ids.size());
}

Node* CustomItemSelectGrid::CellOf(int id) const {
  return node->Child(size_t(std::ranges::find(ids, id) - ids.begin()));
}

SCENE_NAMES(CustomItemSelectGrid, itemTemplate, count)
