// Measures what 10,000 drawables outside the camera's view cost each frame.
#include <benchmark/benchmark.h>

#include "engine/core/frame.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphics_context.h"
#include "engine/graphics/sprite.h"

static Node* AddSprite() {
  auto node = new Node("Sprite");
  node->Add<Sprite>()->picture = const_cast<Picture*>(&Picture::White());
  return node;
}

static void DrawFrames(benchmark::State& state, void (*change)()) {
  GraphicsContext context("Order", {1280, 720}, false);
  (new Node("Camera"))->Add<Camera>()->node->position = {1000, 0};
  for (int i = 0; i < 10000; i++) AddSprite();
  for (auto _ : state) {
    change();
    Frame(0.01f);
  }
  ResetAll();
}

static void NothingChanges(benchmark::State& state) {
  DrawFrames(state, [] {});
}
static void OneComesAndOneGoes(benchmark::State& state) {
  DrawFrames(state, [] {
    static Ref<Node> last;
    if (last) Destroy(last.Get());
    last = AddSprite();
  });
}
BENCHMARK(NothingChanges)->Unit(benchmark::kMicrosecond);
BENCHMARK(OneComesAndOneGoes)->Unit(benchmark::kMicrosecond);
