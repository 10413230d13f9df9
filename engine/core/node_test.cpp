// The tree of nodes: relations, searches, copies and places.
#include "engine/core/node.h"

#include "engine/core/probe.h"

namespace {
struct Prize {
  int amount = 0;
  Ref<Node> icon;
};
SCENE_RECORD(Prize, amount, icon)

class Holder : public Component {
public:
  Ref<Node> child, outside;
  std::vector<Ref<Holder>> list;
  std::map<std::string, Prize> prizes;
  int listed = 1, unlisted = 1;
  SCENE_COMPONENT(Holder, Component)
};
SCENE_NAMES(Holder, child, outside, list, prizes, listed)

TEST(Nodes, NodeFindsItsParentsChildrenAndSiblings) {
  auto canvas = new Node("Canvas");
  auto a = new Node("Row", canvas), b = new Node("Row", canvas), c = new Node("Last", canvas);
  auto title = new Node("Title", b);
  auto probe = title->Add<Probe>();
  EXPECT_EQ(Path(title), "Canvas/Row/Title");
  EXPECT_EQ(canvas->Find("Row/Title"), title);  // finds it in the second row, as the first one has no title
  EXPECT_EQ(canvas->InChildren<Probe>(), probe);
  EXPECT_EQ(title->InParents<Holder>(), nullptr);
  c->SetAsFirst();
  EXPECT_EQ(canvas->Children(), (std::vector<Node*>{c, a, b}));
  c->SetSiblingIndex(1);
  EXPECT_EQ(canvas->Child(1), c);
  c->SetAsLast();
  EXPECT_EQ(c->SiblingIndex(), 2u);
  EXPECT_EQ(canvas->Child(3), nullptr);
  EXPECT_THROW(canvas->SetParent(title), std::logic_error);
}

TEST(Nodes, NodeSearchPrefersVisibleNodes) {
  auto hidden = new Node("Pause", nullptr, false), shown = new Node("Pause");
  auto hiddenHolder = hidden->Add<Holder>(), shownHolder = shown->Add<Holder>();
  EXPECT_EQ(FindNode("Pause", true), shown);
  EXPECT_EQ(FindFirst<Holder>(true), shownHolder);
  EXPECT_EQ(FindAll<Holder>(), std::vector{shownHolder});
  EXPECT_EQ(FindAll<Holder>(true), (std::vector{hiddenHolder, shownHolder}));
  DestroyNow(shown);
  EXPECT_EQ(FindNode("Pause"), nullptr);
  EXPECT_EQ(FindFirst<Holder>(true), hiddenHolder);
}

TEST(Nodes, ReferencesInACopyPointIntoTheCopy) {
  auto outside = new Node("Outside");
  auto row = new Node("Row", nullptr, false);
  auto icon = new Node("Icon", row);
  auto holder = row->Add<Holder>();
  holder->child = icon;
  holder->outside = outside;
  holder->list = {holder, nullptr, holder};
  holder->prizes["first"] = {5, icon};
  holder->listed = holder->unlisted = 2;

  auto copy = row->Copy(row);  // a copy may be put below its original
  EXPECT_EQ(copy->name, "Row(Clone)");
  auto copied = copy->Get<Holder>();
  EXPECT_EQ(copied->child.Get(), copy->Child(0));
  EXPECT_EQ(copied->outside.Get(), outside);
  EXPECT_EQ(copied->list, (std::vector<Ref<Holder>>{copied, nullptr, copied}));
  EXPECT_EQ(copied->prizes["first"].icon.Get(), copy->Child(0));
  EXPECT_EQ(copied->prizes["first"].amount, 5);
  EXPECT_EQ(copied->listed, 2);
  EXPECT_EQ(copied->unlisted, 1);
}

// ---- Places

void ExpectNear(Vec2 a, Vec2 b) {
  EXPECT_NEAR(a.x, b.x, 1e-4);
  EXPECT_NEAR(a.y, b.y, 1e-4);
}

Node* Rectangle(const char* name, Node* parent, RectPlace place) {
  auto node = new Node(name, parent);
  node->rect = std::make_unique<RectPlace>(place);
  return node;
}

TEST(Places, RectanglesFollowTheirAnchorsInTheParent) {
  auto canvas = Rectangle("Canvas", nullptr, {.size = {1280, 720}});
  canvas->position = {99, 99};  // ignored, since the node has a rectangle
  auto corner = Rectangle("Corner", canvas, {{1, 1}, {1, 1}, {1, 1}, {-10, -20}, {100, 50}});
  auto stretched = Rectangle("Stretched", canvas, {{0, 0}, {1, 0.5f}, {0, 0}, {}, {-40, 0}});
  auto inside = Rectangle("Inside", stretched, {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {}, {10, 10}});
  ExpectNear(corner->WorldPosition(), {630, 340});
  EXPECT_EQ(corner->LocalBox(), (Box{{-100, -50}, {0, 0}}));
  ExpectNear(stretched->LocalBox().Size(), {1240, 360});
  ExpectNear(stretched->WorldPosition(), {-640, -360});
  ExpectNear(inside->WorldPosition(), {-20, -180});
  canvas->rect->size = {1680, 720};
  ExpectNear(corner->WorldPosition(), {830, 340});
  corner->SetWorldPosition({0, 0});
  ExpectNear(corner->WorldPosition(), {0, 0});
}

TEST(Places, NodeKeepsItsPlaceInTheWorldWhenMovedToAMirroredParent) {
  auto flipped = new Node("Flipped"), turned = new Node("Turned", flipped), node = new Node("Node", turned);
  flipped->scale = {-2, 2};
  turned->angle = 30;
  turned->position = {3, 1};
  node->scale = {-1, 0.5f};
  node->angle = 12;
  node->position = {1, 2};
  Placement before = node->World();
  for (Node* parent : {static_cast<Node*>(nullptr), flipped, turned}) {
    node->SetParent(parent);
    ExpectNear(node->World() * Vec2{1, 0}, before * Vec2{1, 0});
    ExpectNear(node->World() * Vec2{0, 1}, before * Vec2{0, 1});
    ExpectNear(node->WorldPosition(), before.origin);
  }
  node->SetParent(nullptr, false);
  ExpectNear(node->WorldPosition(), node->position);
}

TEST(Places, ReadingASizeUpdatesTheLayoutFirst) {
  static Node* list;
  static int layoutRuns;
  layoutRuns = 0;
  list = Rectangle("List", nullptr, {.size = {100, 100}});
  auto row = Rectangle("Row", list, {});
  arrange = [](LayoutGroup&) {  // makes the row as wide as the list
    layoutRuns++;
    list->Child(0)->rect->size = {list->LocalBox().Size().x, 20};
  };
  list->state.layout = reinterpret_cast<LayoutGroup*>(&layoutRuns);
  ExpectNear(row->LocalBox().Size(), {100, 20});
  list->rect->size = {50, 100};
  ExpectNear(row->LocalBox().Size(), {50, 20});
  layoutsUpToDate = true;
  layoutRuns = 0;
  row->World();
  EXPECT_EQ(layoutRuns, 0);
  layoutsUpToDate = false;
  arrange = nullptr;
}
}  // namespace
