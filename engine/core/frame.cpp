#include "engine/core/frame.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "engine/core/global.h"
#include "engine/core/world.h"

// ---- Hooks

SCENE_ENUM(FramePlace, Input, Physics, Tweens, Animations, Particles, NewTweens, Layout, Drawing, SceneChange)

namespace {
using Hooks = std::vector<std::shared_ptr<std::function<void()>>>;
Hooks& HooksAt(FramePlace place) {
  static auto& hooks = *new std::array<Hooks, size_t(FramePlace::SceneChange) + 1>;
  return hooks[size_t(place)];
}

void RunHooks(FramePlace place) {
  auto& hooks = HooksAt(place);
  for (size_t i = 0; i < hooks.size(); i++) {
    auto run = hooks[i];
    try {
      (*run)();
    } catch (...) {
      LogCaught(NameOf(place));
    }
  }
}
}  // namespace

FrameHook::FrameHook(FramePlace place, std::function<void()> run)
    : place(place), run(std::make_shared<std::function<void()>>(std::move(run))) {
  HooksAt(place).push_back(this->run);
}

FrameHook::~FrameHook() { std::erase(HooksAt(place), run); }

// ---- The steps of a frame

namespace {
double fixedTimeDue = 0;  // game time that no fixed step has covered yet

class NoNestedFrames {  // a nested frame would free objects that the outer one still uses
public:
  NoNestedFrames() {
    if (std::exchange(running, true)) throw std::logic_error("a frame can't run inside a frame");
  }
  ~NoNestedFrames() { running = false; }

private:
  static inline bool running = false;
};

void AdvanceClock(float realSeconds) {
  now.frame++;
  now.real += realSeconds;
  now.realDelta = std::min(realSeconds, longestDelta);
  now.delta = now.realDelta * now.scale;
  now.time += now.delta;
}

template <void (Component::*Hook)()> void CallEach(const HookList& list, const char* name) {
  for (auto& entry : list)  // the list doesn't change meanwhile: new hooks wait in World::newHooks
    if (entry.IsCurrent()) Guard(entry.component, name, [&] { (entry.component->*Hook)(); });
}

void FixedStepOnce() {
  StartNewComponents();
  now.fixedStep++;
  CallEach<&Component::OnFixedStep>(TheWorld().fixedStep, "OnFixedStep");
  RunHooks(FramePlace::Physics);
  RunRoutines([](RoutineState& routine) { return routine.wait == Wait::FixedStep && now.fixedStep > routine.since; });
}

void RunFixedSteps() {
  Clock frame = now;
  now.delta = fixedStepLength;
  for (fixedTimeDue += frame.delta; fixedTimeDue >= fixedStepLength - clockTolerance;) {
    fixedTimeDue -= fixedStepLength;
    now.time = frame.time - std::max(fixedTimeDue, 0.0);
    FixedStepOnce();
  }
  now.delta = frame.delta;
  now.time = frame.time;
}

bool DueInFrame(RoutineState& routine) {
  if (now.frame <= routine.since) return false;
  switch (routine.wait) {
    case Wait::NextFrame: return true;
    case Wait::Seconds: return now.time >= routine.due - clockTolerance;
    case Wait::RealSeconds: return now.real >= routine.due - clockTolerance;
    case Wait::Until: return routine.holds();
    case Wait::Other:
      if (routine.other->stopped) Running{routine.shared_from_this()}.Stop();  // otherwise it would wait forever
      return routine.other->done && !routine.other->stopped;
    default: return false;
  }
}

void StartAndFinish() {
  auto& world = TheWorld();
  do {
    StartNewComponents();
    RunHooks(FramePlace::NewTweens);
    FinishDestroyed();
  } while (!world.toStart.empty());
}

void Draw() {
  RunHooks(FramePlace::Layout);
  layoutsUpToDate = true;
  RunHooks(FramePlace::Drawing);
  layoutsUpToDate = false;
}
}  // namespace

void Frame(float realSeconds) {
  NoNestedFrames frame;
  AdvanceClock(realSeconds);
  RunHooks(FramePlace::Input);
  RunTasks();
  RunFixedSteps();
  StartNewComponents();
  CallEach<&Component::OnFrame>(TheWorld().frame, "OnFrame");
  RunTimedCalls();
  RunRoutines(DueInFrame);
  RunHooks(FramePlace::Tweens);
  RunHooks(FramePlace::Animations);
  RunHooks(FramePlace::Particles);
  StartNewComponents();
  CallEach<&Component::OnLateFrame>(TheWorld().lateFrame, "OnLateFrame");
  StartAndFinish();
  Draw();
  RunRoutines([](RoutineState& routine) { return routine.wait == Wait::EndOfFrame; });
  FinishDestroyed();
  RunHooks(FramePlace::SceneChange);
  FinishDestroyed();
  FreeDestroyed();
}

// ---- Reset

static std::vector<std::function<void()>>& Resets() {
  static auto& resets = *new std::vector<std::function<void()>>;
  return resets;
}

void OnResetAll(std::function<void()> reset) { Resets().push_back(std::move(reset)); }

static void DestroyEverything() {
  ClearScene(true);
  FinishDestroyed();
  FreeDestroyed();
}

void ResetAll() {
  DestroyEverything();
  TheWorld().routines.clear();
  TheWorld().calls.clear();
  ClearTasks();
  now = Clock();
  fixedTimeDue = 0;
  for (size_t i = 0; i < Resets().size(); i++) std::function(Resets()[i])();  // resets may register further resets
  DestroyEverything();  // the resets may leave new objects, or destroyed ones to be freed
}
