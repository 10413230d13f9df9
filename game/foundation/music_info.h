// The music that battles can be fought to.
#pragma once
#include "engine/audio/clip.h"
#include "game/foundation/game_item_info.h"
#include "game/foundation/language_manager.h"

struct MusicData : GameItemData {
  std::string subTitle;              // whose theme it is: the key of a name, or none
  float loopStart = 0, loopEnd = 0;  // seconds; it loops whole when these make no sense
  bool enableForRandomBGM = true;    // may be drawn for a battle
  int displayPriority = 0;           // in the shop, highest first

  std::string title() const { return LanguageManager::GetText(nameTxtID); }
  std::string theme() const {
    return subTitle.empty()
               ? ""
               : LanguageManager::GetTextFormat("LK.Shop.BGM.Music.TheamOf", {LanguageManager::GetText(subTitle)});
  }
  std::string notedTitle() const { return "♫ " + title() + (subTitle.empty() ? "" : " (" + theme() + ")") + " ♫"; }
};
SCENE_RECORD(MusicData, name, nameTxtID, assetPath, uniqueId, unlockByDefault, iapId, virtualPrice, virtualCurrency,
             subTitle, loopStart, loopEnd, enableForRandomBGM, displayPriority)

class MusicInfo : public GameItemInfo<MusicData, Clip> {
public:
  std::string resourcePath() const override { return "GameData/MusicData.json"; }
  std::vector<int> GetAllRandomBGMIds();  // those everybody owns when none may be drawn
};
