// Hands the player's sound switches to the sound service.
#pragma once

void ApplyAudioSettings();
