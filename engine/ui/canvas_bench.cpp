// What the interface costs by itself: without a screen, and without the letters' own work.
#include <benchmark/benchmark.h>

#include "engine/core/frame.h"
#include "engine/graphics/painter.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/stand_ins.h"

SCENE_NAMES(PlainLabel)

static PlainPainter screen;
static const FrameHook draw(FramePlace::Drawing, [] {
  for (auto canvas : CanvasesFromFront()) canvas->Draw(screen);
});

static Node* Put(Node* parent, Vec2 place, Vec2 size) {
  auto node = new Node("thing", parent);
  node->rect = std::make_unique<RectPlace>(RectPlace{.position = place, .size = size});
  return node;
}

static Node* ButtonOn(Node* parent, int number) {  // five objects
  auto button = Put(parent, {-600.0f + 40 * (number % 30), -300.0f + 30 * float(number / 30)}, {36, 26});
  button->Add<Image>();
  button->Add<Button>()->face = Put(button, {0, 0}, {36, 26});
  Node* face = button->Child(0);
  face->Add<Group>();
  Put(face, {-10, 0}, {10, 10})->Add<Image>();
  Put(face, {0, 0}, {26, 20})->Add<PlainLabel>()->text = std::to_string(number);
  Put(face, {10, 0}, {10, 10})->Add<Image>();
  return button;
}

static void Still(benchmark::State& state) {
  auto canvas = (new Node("Canvas"))->Add<Canvas>();
  for (int i = 0; i < state.range(0) / 5; i++) ButtonOn(canvas->node, i);
  Frame(0.02f);
  for (auto _ : state) Frame(0.02f);
  ResetAll();
}
BENCHMARK(Still)->Arg(2000)->Unit(benchmark::kMicrosecond);

static void LabelTicks(benchmark::State& state) {
  auto canvas = (new Node("Canvas"))->Add<Canvas>();
  for (int i = 0; i < 400; i++) ButtonOn(canvas->node, i);
  auto label = canvas->node->InChildren<PlainLabel>();
  int tick = 0;
  for (auto _ : state) label->text = std::to_string(tick++), Frame(0.02f);
  ResetAll();
}
BENCHMARK(LabelTicks)->Unit(benchmark::kMicrosecond);

static void PanelOpens(benchmark::State& state) {  // 300 objects, from a template
  auto canvas = (new Node("Canvas"))->Add<Canvas>();
  auto panel = Put(canvas->node, {0, 0}, {1000, 600});
  panel->SetActive(false);
  panel->Add<VerticalLayout>()->setWidths = true;
  for (int i = 0; i < 60; i++) ButtonOn(panel, i);
  for (auto _ : state) {
    auto copy = panel->Copy(canvas->node);
    Frame(0.02f);
    state.PauseTiming();
    DestroyNow(copy);
    Frame(0.02f);
    state.ResumeTiming();
  }
  ResetAll();
}
BENCHMARK(PanelOpens)->Unit(benchmark::kMicrosecond);
