#include "engine/app/loop_requests.h"

#include "engine/core/clock.h"
#include "engine/core/global.h"

// Seconds for which a call of RunInBackground keeps the game running: enough for a scene change, during which nothing
// calls it.
static constexpr double mostBetweenScenes = 5;

static Global<double> backgroundRequested{-mostBetweenScenes};
void RunInBackground() { backgroundRequested = now.real; }
bool RunsInBackground() { return now.real < backgroundRequested + mostBetweenScenes; }

static constexpr double requestLasts = 0.25;  // seconds
static Global<double> frameRateRequested{-requestLasts};
void UseFullFrameRate() { frameRateRequested = now.real; }
bool UsesFullFrameRate() { return now.real < frameRateRequested + requestLasts; }
