// The shades below the panels of a canvas. Each blocks all touches below its panel, and fades in and out with it.
#pragma once
#include <vector>

#include "engine/core/node.h"

class PanelShades {
public:
  // Puts a shade directly below a new topmost panel: the panel's own node "Shade", or an invisible one.
  void AddBelow(Node* panel);
  void Update();  // call it every frame, after the panels have moved
  bool Contains(const Node* node) const;

private:
  struct Shade {
    Ref<Node> panel, node;
  };
  std::vector<Shade> shades;
};
