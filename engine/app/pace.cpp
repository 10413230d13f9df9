#include "engine/app/pace.h"

#include "engine/core/clock.h"
#include "engine/core/global.h"

static constexpr double mostBetweenScenes = 5;  // seconds in which nobody may be there to say it

static Global<double> going{-mostBetweenScenes};
void KeepGoing() { going = now.real; }
bool MustGoOn() { return now.real < going + mostBetweenScenes; }

static constexpr double smoothFor = 0.25;
static Global<double> smooth{-smoothFor};
void KeepSmooth() { smooth = now.real; }
bool IsSmooth() { return now.real < smooth + smoothFor; }
