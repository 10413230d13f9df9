#include "engine/ui/canvas.h"

#include <algorithm>

#include "engine/core/frame.h"
#include "engine/ui/graphic.h"
#include "engine/ui/touch.h"

static Global<std::vector<Canvas*>> shown;

static const FrameHook layOut(FramePlace::Layout, [] {
  for (auto canvas : std::vector(*shown)) canvas->LayOut();
});

void Canvas::OnCreate() { Adjust(); }

void Canvas::OnEnable() {
  Drawable::OnEnable();
  tree = std::make_unique<CanvasTree>(node);
  shown->push_back(this);
  Adjust();
}

void Canvas::OnDisable() {
  std::erase(*shown, this);
  tree = nullptr;
  Drawable::OnDisable();
}

const Camera* Canvas::Seen() const { return camera ? camera.Get() : Camera::Main(); }

static constexpr float widestKnown = 21 / 9.0f;  // Fit::Width: on wider screens, the canvas is wider than 1280 units

void Canvas::Adjust() {
  auto seen = Seen();
  float shape = seen ? seen->Aspect() : screenSize->x / std::max(screenSize->y, 1.0f);
  const float lowest = fit == Fit::All ? least.y : least.x / widestKnown;
  Vec2 size = shape > least.x / lowest ? Vec2{lowest * shape, lowest} : Vec2{least.x, least.x / shape};
  if (!node->rect) node->rect = std::make_unique<RectPlace>();
  node->rect->size = size;
  node->rect->anchorMin = node->rect->anchorMax = {0.5f, 0.5f};
  if (!seen) return;
  layer = seen->layer;
  Placement view = seen->View();
  node->SetWorld({view.right * (2 / size.x), view.up * (2 / size.y), view.origin});
}

void Canvas::LayOut() {
  Adjust();
  tree->Refresh();
}

void Canvas::Draw(Painter& painter) {
  if (tree->Stale()) tree->Refresh();
  tree->Draw(painter, node->World());
}

Graphic* Canvas::GraphicAt(Vec2 point) {
  if (tree->Stale()) tree->Refresh();
  auto item = tree->At(point);
  return item ? item->graphic : nullptr;
}

Vec2 Canvas::FromPixels(Vec2 point) const { return (point / *screenSize - Vec2{0.5f, 0.5f}) * Size(); }
Vec2 Canvas::ToPixels(Vec2 point) const { return (point / Size() + Vec2{0.5f, 0.5f}) * *screenSize; }

// The canvas may have another camera than the world. Both fill the same screen, so this computes where on the screen
// the main camera shows the point, and which canvas units are there.
Vec2 Canvas::FromWorld(Vec2 point) const {
  auto main = Camera::Main();
  return main ? main->View().Inverse() * point * Size() * 0.5f : point;
}

Vec2 Canvas::ToWorld(Vec2 point) const {
  auto main = Camera::Main();
  return main ? main->View() * (point / Size() * 2) : point;
}

static std::vector<size_t> SceneOrder(const Node* node) {
  std::vector<size_t> numbers;
  for (; node; node = node->Parent()) numbers.insert(numbers.begin(), node->SiblingIndex());
  return numbers;
}

std::vector<Canvas*> CanvasesFromFront() {
  auto all = *shown;
  std::sort(all.begin(), all.end(), [](Canvas* a, Canvas* b) {
    int cameraOfA = a->Seen() ? a->Seen()->order : 0, cameraOfB = b->Seen() ? b->Seen()->order : 0;
    if (cameraOfA != cameraOfB) return cameraOfA > cameraOfB;
    if (a->order != b->order) return a->order > b->order;
    if (a->node->depth != b->node->depth) return a->node->depth < b->node->depth;
    return SceneOrder(a->node) > SceneOrder(b->node);
  });
  return all;
}

Canvas* CanvasOf(const Node* node) { return node->InParents<Canvas>(); }

Vec2 PixelsToNode(const Node* node, Vec2 pixels) {
  auto canvas = CanvasOf(node);
  if (!canvas) return {};
  return node->World().Inverse() * (canvas->node->World() * canvas->FromPixels(pixels));
}

Vec2 ShareAt(const Node* node, Vec2 pixels) {
  Box box = node->LocalBox();
  Vec2 size = box.Size();
  return (PixelsToNode(node, pixels) - box.min) / Vec2{std::max(size.x, 1.0f), std::max(size.y, 1.0f)};
}

Box ScreenBox(const Node* node) {
  auto canvas = CanvasOf(node);
  if (!canvas) return {};
  Placement place = canvas->node->World().Inverse() * node->World();
  Box box = node->LocalBox();
  Vec2 a = canvas->ToPixels(place * box.min), b = canvas->ToPixels(place * box.max);
  return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
}

SCENE_NAMES(Canvas, fit, camera)
