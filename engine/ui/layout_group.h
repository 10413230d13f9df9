// Layouts: they place and size the children of their node, or the node itself, whenever something they depend on
// changes. Places are right whenever they are read. A layout that is switched off leaves everything where it put it.
#pragma once
#include <limits>

#include "engine/core/component.h"

class Graphic;
class LayoutGroup;

class LayoutRests {  // while it lives, places are read as they are and no layout is asked
public:
  LayoutRests() : before(std::exchange(layoutSettled, true)) {}
  ~LayoutRests() { layoutSettled = before; }

private:
  const bool before;
};

// How a child wants to be treated by the layout above it. Without this, its size comes from its content.
class LayoutSize : public Component {
public:
  Vec2 size{-1, -1};     // below 0: as its content asks
  Vec2 grow;             // its share of what room is left
  bool ignored = false;  // it stands where it wants

  SCENE_COMPONENT(LayoutSize, Component)
};

struct LayoutChild {
  Node* node;
  LayoutSize* size;
  Graphic* graphic;
  LayoutGroup* group;

  Vec2 Wanted(float width) const;  // for its content, broken to that width
  Vec2 Own(float width) const;     // as it stands, or will stand once its own layout has sized it
};

class LayoutGroup : public Component {
public:
  static constexpr int Order = -100;  // before anyone who reads places when enabled

  void Arrange();                                       // if something changed
  virtual Vec2 ContentSize(float width) { return {}; }  // what its node needs, broken to that width

  virtual bool HugsWidth() const { return false; }  // its node's size follows the content
  virtual bool HugsHeight() const { return false; }

  void OnEnable() override;
  void OnDisable() override;

protected:
  virtual uint64_t Look() = 0;  // another number whenever Place would do something else
  virtual void Place() = 0;
  const std::vector<LayoutChild>& Children();  // those that are shown and don't stand where they want

private:
  std::vector<LayoutChild> all, children;
  uint64_t seenTree = ~0ull, seen = 0;

  SCENE_COMPONENT(LayoutGroup, Component)
};

// Children in a line.
class LineLayout : public LayoutGroup {
public:
  Box padding;  // left, bottom, right, top
  float spacing = 0;
  Vec2 align{0, 1};  // where the children stand when there is room: 0 1 is top left
  // It sizes the children: along the line as large as their content, or less for texts where room is short; across it
  // as large as there is room.
  bool setWidths = false, setHeights = false;
  bool hugWidth = false, hugHeight = false;               // its own size follows the children
  float widest = std::numeric_limits<float>::infinity();  // then texts of a column break

  bool HugsWidth() const override { return hugWidth; }
  bool HugsHeight() const override { return hugHeight; }
  Vec2 ContentSize(float width) override;

protected:
  virtual bool Upright() const = 0;
  uint64_t Look() override;
  void Place() override;

  SCENE_COMPONENT(LineLayout, LayoutGroup)
};

class HorizontalLayout : public LineLayout {
public:
  bool Upright() const override { return false; }
  SCENE_COMPONENT(HorizontalLayout, LineLayout)
};

class VerticalLayout : public LineLayout {
public:
  bool Upright() const override { return true; }
  SCENE_COMPONENT(VerticalLayout, LineLayout)
};

// Children in rows of equal cells, from the upper left.
class GridLayout : public LayoutGroup {
public:
  Box padding;
  Vec2 cell{100, 100}, spacing;
  int columns = 0;  // 0: as many as fit
  Vec2 align{0, 1};
  bool setWidths = false;  // cells are as wide as the row has room for, `cell` at least
  bool hugHeight = false;

  int Columns(float width) const;
  Vec2 Cell(float width) const;
  bool HugsHeight() const override { return hugHeight; }
  Vec2 ContentSize(float width) override;

protected:
  uint64_t Look() override;
  void Place() override;

  SCENE_COMPONENT(GridLayout, LayoutGroup)
};

// Keeps its node in one shape.
class AspectFit : public LayoutGroup {
public:
  enum class Mode : uint8_t { Inside, Cover, WidthRules, HeightRules };  // Inside and Cover: of the parent's rectangle
  Mode mode = Mode::Inside;
  float ratio = 0;  // width by height; 0: that of its picture

protected:
  uint64_t Look() override;
  void Place() override;

private:
  float Ratio() const;

  SCENE_COMPONENT(AspectFit, LayoutGroup)
};
SCENE_ENUM(AspectFit::Mode, Inside, Cover, WidthRules, HeightRules)

// Stretches its node over its parent, but not under a notch or round corners. Screens put what is touched inside.
// The parent may be the whole canvas or a group at its edge: switch off the sides that lie farther in.
class SafeMargins : public LayoutGroup {
public:
  bool left = true, right = true, top = true, bottom = true;
  float margin = 14;

protected:
  uint64_t Look() override;
  void Place() override;

  SCENE_COMPONENT(SafeMargins, LayoutGroup)
};
