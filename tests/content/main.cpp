// Opens every scene and panel of the content, on screens of all shapes, and lists what is wrong: `content_check
// [FOLDER]`.
#include <cstdio>

#include "engine/graphics/camera.h"
#include "engine/scene/content_check.h"

static std::function<void()> Screen(float width, float height) {
  return [=] { screenSize = Vec2{width, height}; };
}

int main(int count, char** words) {
  auto screens = {Screen(960, 720), Screen(1280, 720), Screen(1680, 720)};
  auto mistakes = CheckContent(count > 1 ? words[1] : "", screens);
  for (auto& mistake : mistakes) std::puts(mistake.c_str());
  if (!mistakes.empty()) std::printf("%zu mistakes\n", mistakes.size());
  return mistakes.empty() ? 0 : 1;
}
