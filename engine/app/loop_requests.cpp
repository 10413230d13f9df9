#include "engine/app/loop_requests.h"

#include "engine/core/clock.h"
#include "engine/core/global.h"

static constexpr double mostBetweenScenes = 5;  // seconds; nothing calls RunInBackground during a scene change

static Global<double> going{-mostBetweenScenes};
void RunInBackground() { going = now.real; }
bool RunsInBackground() { return now.real < going + mostBetweenScenes; }

static constexpr double smoothFor = 0.25;
static Global<double> smooth{-smoothFor};
void UseFullFrameRate() { smooth = now.real; }
bool UsesFullFrameRate() { return now.real < smooth + smoothFor; }
