// Texts that players can't read well.
#pragma once
#include <string>
#include <vector>

std::vector<std::string> HardToRead();  // of what is shown now: no room in one of the languages, or no contrast
void CheckAchievements(std::vector<std::string>& mistakes);
void CheckBattleSigns(std::vector<std::string>& mistakes);
void CheckLetters(const std::string& folder, std::vector<std::string>& mistakes);  // too small, in any file
