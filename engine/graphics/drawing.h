// The drawing pass: every frame each camera draws what stands in its layer, from back to front.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/global.h"

class Drawable;

// All drawables at work, sorted anew only when one came, went or changed its place.
class DrawingOrder {
public:
  void Join(Drawable* drawable);
  void Leave(Drawable* drawable);
  struct Entry {
    int order;
    float depth;
    uint32_t scenePlace;
    Drawable* drawable;
  };
  const std::vector<Entry>& Sorted();

private:
  void NumberScene();  // as the tree lists its nodes

  std::vector<Entry> entries;
  bool changed = false;
  uint64_t sceneState = 0;
  std::vector<uint32_t> scenePlaces;  // by the slot of a node
};

extern Global<bool> outOfSight;  // nobody sees the window: nothing is drawn. Kept by the app

// Called from a Draw: what was drawn before it soon stays as it is, for as long as each picture says so anew. Only
// where there is no graphics card; a card draws it all the same.
void KeepBehind();

// What the window shows, row after row from the top, three bytes a pixel. Between drawing and the next frame.
struct Shot {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;
};
Shot TakeShot();
void SavePng(const Shot& shot, const std::string& file);  // throws std::runtime_error when it can't be written
