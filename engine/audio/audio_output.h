// Where the game's sound goes: the computer's sound device, or nowhere, in the same time.
#pragma once
#include "engine/audio/mixer.h"

Mixer& TheMixer();

// From here on sound is heard, if there is a device. One that is unplugged or appears later changes nothing else: the
// sounds go on, and are heard again as soon as there is a device. Without this call the game is silent, as tests want
// it.
void OpenSoundDevice();
void CloseSoundDevice();
