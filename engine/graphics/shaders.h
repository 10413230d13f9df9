// The few programs that the graphics card runs, and the buffers that feed them.
#pragma once
#include <array>
#include <cstdint>

#include "engine/core/geometry.h"

enum class Program : uint8_t {
  Plain,    // pictures as they are, by far the fastest for large ones
  Tinted,   // pictures with colours
  Flash,    // pictures with a share of plain colour
  Letters,  // distance fields
  Mask,     // only what is opaque, for the stencil
};

class Shaders {
public:
  void Prepare();  // in the current context; builds everything when that is a new one
  void Use(Program program, const Placement& toScreen);
  void Upload(const void* vertices, size_t vertexBytes, const void* indices, size_t indexBytes);

private:
  struct Built {
    uint32_t handle = 0;
    int right = -1, up = -1, origin = -1;
  };
  static Built Build(Program program);

  std::array<Built, 5> programs;
  uint32_t vertexBuffer = 0, indexBuffer = 0, context = 0;
};
