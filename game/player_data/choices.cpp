#include "game/player_data/choices.h"

#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

ChosenNumber& SelectedBackgroundImage() { return UserDataDictionary::Settings().SelectedBackgroundImage; }
ChosenNumber& SelectedMusicTrack() { return UserDataDictionary::Settings().SelectedMusicTrack; }
ChosenNumber& SelectedBattleEnhancer() { return UserDataDictionary::Settings().SelectedBattleEnhancer; }
DataStructs::Dictionalizer::Stored<float>& ControllerSensitivity() {
  return UserDataDictionary::Settings().ControllerSensitivity;
}
int FlipNegateX() { return UserDataDictionary::Settings().FlipNegateX(); }
