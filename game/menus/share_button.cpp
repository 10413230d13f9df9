#include "game/menus/share_button.h"

#include <cstdlib>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/graphics/drawing.h"
#include "engine/motion/moves.h"
#include "engine/resources/files.h"
#include "engine/ui/button.h"
#include "engine/ui/touch.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/items.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"

static std::filesystem::path PictureFolder() {
  for (const char* home : {"HOME", "USERPROFILE"})
    if (const char* folder = std::getenv(home)) {
      std::error_code missing;
      if (auto pictures = std::filesystem::path(folder) / "Pictures"; std::filesystem::is_directory(pictures, missing))
        return pictures;
    }
  return ProfileFolder();
}

static std::string NewPicture() {  // none is ever written over
  const auto folder = PictureFolder();
  for (int number = 1;; number++)
    if (auto file = folder / ("Vorlank " + std::to_string(number) + ".png"); !std::filesystem::exists(file))
      return file.string();
}

void SharePINButton::TakeScreenshotAndShareButton() {
  node->Get<Button>()->interactable = false;
  GameAudio::sound().PlayOneShot(photoSound.Get());
  Image* light = flash->Copy(nullptr)->Find("Light")->Get<Image>();
  Fade(light, 0, 0.1f).Done(this, [this, light] {
    Destroy(light->node->Parent());
    Start(&SharePINButton::TakeScreenshotAndShare);
  });
}

Routine SharePINButton::TakeScreenshotAndShare() {
  node->scale = {};  // it isn't on the picture
  co_await NextFrame();
  co_await EndOfFrame();
  const std::string file = NewPicture();
  try {
    SavePng(TakeShot(), file);
  } catch (const std::runtime_error& error) {
    LogWarning(error.what());
    co_return;
  }
  if (typing->copy) typing->copy(LanguageManager::GetText("LK.Share.Words"));
  DialogManager::Show("LK.Share.Title", LanguageManager::GetTextFormat("LK.Share.Message", {file}));
  OnShareWindowOpened();
}

void SharePINButton::OnShareWindowOpened() {
  node->SetActive(false);
  auto& shares = UserDataDictionary::Stats().ShareScreenCount;
  shares = shares + 1;
  if (shares >= SHARE_UNLOCK_COUNT)
    UserDataDictionary::Items().SetCharacterUnlock(CharacterNameID::TAKO_ROCKSTAR, true, true);
}

void UnlockButtonShare::OnEnable() {
  const int goal = SharePINButton::SHARE_UNLOCK_COUNT;
  const int shares = std::min(int(UserDataDictionary::Stats().ShareScreenCount), goal);
  progressBar->fill = float(shares) / float(goal);
  countTxt->text = std::to_string(shares) + "/" + std::to_string(goal);
}

SCENE_NAMES(SharePINButton, flash, photoSound, TakeScreenshotAndShareButton)
SCENE_NAMES(UnlockButtonShare, progressBar, countTxt)
