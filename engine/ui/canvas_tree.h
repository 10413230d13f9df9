// All that stands below a canvas as one flat list in drawing order, with places worked out.
// The fields of nodes are plain, so each frame compares them with what it saw last; only what moved is worked out anew.
#pragma once
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/node.h"

class Clipping;
class Graphic;
class Group;
class Outline;
class Painter;

struct CanvasItem {  // one node; a node with two graphics has a second item right behind the first
  Node* node;
  uint32_t parent, end;  // numbers in the list; `end` follows its last descendant

  // What stands on the node, each null when there is none
  Graphic* graphic = nullptr;
  Outline* outline = nullptr;
  Group* group = nullptr;
  Clipping* clip = nullptr;

  // As seen last
  RectPlace rect;
  Vec2 position, scale;
  float angle;

  // Worked out
  Placement place;  // in the canvas
  Box box;          // its rectangle, around its pivot
  Box bounds;       // the same in the canvas, upright
  float opacity;    // what the groups leave
  bool shown = false, placed = false, moved = false, interactable = true, blocksTouches = true;
};

class CanvasTree {
public:
  explicit CanvasTree(Node* top) : top(top) {}

  bool Stale() const { return seen != top->state.changes || items.empty(); }  // may hold nodes that are gone
  void Refresh();
  void Draw(Painter& painter, const Placement& canvas);  // `canvas` puts canvas units into the world
  const CanvasItem* At(Vec2 point) const;                // the topmost touchable graphic there, in canvas units

private:
  void Rebuild();
  void Add(Node* node, uint32_t parent);
  void Place(CanvasItem& item);
  static void DrawItem(Painter& painter, const CanvasItem& item, const Placement& canvas);
  bool Shows(const CanvasItem& item, Vec2 point) const;  // no clip above it cuts that point off

  Node* top;
  uint32_t seen = 0;  // the state of the tree that the list was made from
  std::vector<CanvasItem> items;
};
