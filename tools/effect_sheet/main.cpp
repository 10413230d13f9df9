// effect_sheet FILE.png [EFFECT ...]: writes an image with a row for each particle effect, which shows six moments of
// it. Without names it shows all effects.
#include <cstdio>
#include <exception>

#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/drawing.h"
#include "engine/graphics/effects/particles.h"
#include "engine/graphics/graphics_context.h"

static constexpr float cell = 3.2f, frame = 0.02f;  // size of a cell in world units, time step in seconds
static constexpr int pixels = 210;                  // size of a cell
static constexpr float moments[] = {0.04f, 0.12f, 0.24f, 0.4f, 0.64f, 1.f};

static std::vector<std::string> AllEffects() {
  std::vector<std::string> names;
  for (const std::string& file : ContentFiles("effects")) names.push_back(std::filesystem::path(file).stem());
  return names;
}

// Starts six copies of each effect, one after the other, so that a single screenshot at the end shows them at all six
// moments.
static void DrawSheet(const std::vector<std::string>& names, const std::string& file) {
  constexpr int columns = std::size(moments);
  screenSize = Vec2{columns * pixels, float(names.size()) * pixels};
  GraphicsContext context("effect_sheet", screenSize, false);
  auto camera = (new Node("Camera"))->Add<Camera>();
  camera->size = cell * float(names.size()) / 2;
  camera->background = Color::Hex(0x2067b4ff);
  int last = int(std::lround(moments[columns - 1] / frame));
  for (int step = 0; step <= last; step++) {
    for (int column = 0; column < columns; column++) {
      if (step != last - int(std::lround(moments[column] / frame)) + 1) continue;
      for (size_t row = 0; row < names.size(); row++) {
        Vec2 place{(float(column) - (columns - 1) / 2.f) * cell, camera->size - (float(row) + 0.5f) * cell};
        PlayEffect(names[row], place);
      }
    }
    Frame(frame);
  }
  SavePng(TakeShot(), file);
  for (size_t i = 0; i < names.size(); i++) std::printf("%s%s", i ? ", " : "from the top: ", names[i].c_str());
  std::printf("\n");
  ResetAll();
}

int main(int argc, char** argv) {
  if (argc < 2) {
    std::fprintf(stderr, "usage: effect_sheet FILE.png [EFFECT ...]\n");
    return 2;
  }
  try {
    std::vector<std::string> names(argv + 2, argv + argc);
    DrawSheet(names.empty() ? AllEffects() : names, argv[1]);
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "effect_sheet: %s\n", fault.what());
    return 1;
  }
}
