#include "game/menus/option_button.h"

#include <cmath>

#include "engine/app/window_place.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/device_based_data.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void OptionButton::CheckSettings() {
  if (statusList.empty()) throw std::runtime_error("it needs at least one statusList");
}

void OptionButton::OnCreate() {
  node->Get<Button>()->click.Add(this, &OptionButton::OnButtonClick);
  FindTitle();
}

void OptionButton::FindTitle() {
  if (!titleText) titleText = node->InChildren<Label>(true);
  if (titleText) titleText->node->SetActive(showButtonTitle);
}

void OptionButton::OnEnable() {
  Listen(*LanguageManager::OnLanguageChanged, &OptionButton::OnLanguageChanged);
  ShowValue();
}

void OptionButton::ShowValue() {
  float value = GetBindingDataValue();
  LogInfo("Value " + std::to_string(value) + " " + node->name);
  auto status = std::ranges::find(statusList, value, &OptionStatus::value);
  SetStatus(status == statusList.end() ? nullptr : &*status);
}

void OptionButton::OnLanguageChanged() {
  FindTitle();
  SetStatus(currStatus);
}

void OptionButton::SetStatus(const OptionStatus* status) {
  if (!status) return;
  if (status->sprite) tragetImage->picture = status->sprite;
  if (titleText && !status->title.empty()) titleText->text = LanguageManager::GetText(status->title);
  currStatus = status;
}

const OptionButton::OptionStatus& OptionButton::NextStatus() {
  size_t next = currStatus ? size_t(currStatus - statusList.data() + 1) % statusList.size() : 0;
  SetStatus(&statusList[next]);
  return statusList[next];
}

static DataStructs::Settings& Settings() { return UserDataDictionary::Settings(); }
static bool OnThisDevice() { return Character_GlobalInfo::isOfflineMode || !FirebaseAuth::successfullyLoggedIn(); }
static bool IsOn(float value) { return value > 0.002f; }

float OptionButtonGameDuration::GetBindingDataValue() const { return float(Settings().SelectedGameDuration); }
void OptionButtonGameDuration::SetBindingDataValue(float value) {
  Settings().SelectedGameDuration = int(std::lrint(value));
}

float OptionButtonMusic::GetBindingDataValue() const {
  return OnThisDevice() ? DeviceBasedData::enableMusic : *Settings().MusicEnabled;
}
void OptionButtonMusic::SetBindingDataValue(float value) { Settings().MusicEnabled = IsOn(value); }

float OptionButtonSound::GetBindingDataValue() const {
  return OnThisDevice() ? DeviceBasedData::enableSFX : *Settings().SoundEnabled;
}
void OptionButtonSound::SetBindingDataValue(float value) { Settings().SoundEnabled = IsOn(value); }

float OptionButtonPlayerSide::GetBindingDataValue() const { return float(Settings().FlipNegateX()); }
void OptionButtonPlayerSide::SetBindingDataValue(float value) {
  Settings().SetFlipNegateX(int(value));
  DeviceBasedData::playerAtLeftForQuickPlay = value == 1;
}

float OptionButtonFullScreen::GetBindingDataValue() const { return IsFullscreen(); }
void OptionButtonFullScreen::SetBindingDataValue(float value) { SetFullscreen(IsOn(value)); }
void OptionButtonFullScreen::OnFrame() {
  if (const bool fills = IsFullscreen(); fills != filled) filled = fills, ShowValue();
}

SCENE_NAMES(OptionButton, statusList, showButtonTitle, tragetImage, titleText, OnButtonClick)
SCENE_NAMES(OptionButtonGameDuration)
SCENE_NAMES(OptionButtonMusic)
SCENE_NAMES(OptionButtonSound)
SCENE_NAMES(OptionButtonPlayerSide)
SCENE_NAMES(OptionButtonFullScreen)
SCENE_NAMES(OptionButtonLanguage)
