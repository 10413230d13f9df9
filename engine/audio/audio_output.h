// Plays the game's sounds on the computer's sound device.
#pragma once
#include "engine/audio/mixer.h"

Mixer& TheMixer();

// Starts sound output. Without a device, sounds advance silently and become audible when one appears. Tests don't call
// this, so they are silent.
void OpenSoundDevice();
void CloseSoundDevice();
