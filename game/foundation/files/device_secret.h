// Texts that only this player on this device can read. The key never leaves a file that only the player may open;
// what was changed by others does not open at all.
#pragma once
#include <string>

std::string SealForDevice(const std::string& text);     // Base64
std::string OpenFromDevice(const std::string& sealed);  // throws when it was sealed elsewhere or changed

// The same in the preferences, on the disk at once. "" stands for nothing, and for what can't be opened.
std::string SealedPreference(const std::string& key);
void SetSealedPreference(const std::string& key, const std::string& text);
