#include "game/foundation/game_info.h"

#include "engine/core/global.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

static Global<MusicInfo> musicCatalogue;
static Global<StageInfo> stageCatalogue;

MusicInfo& GameInfo::music() { return musicCatalogue; }
StageInfo& GameInfo::stage() { return stageCatalogue; }

bool MusicInfo::IsOwnedItem(int uniqueId) {
  return IsDefaultId(uniqueId) || UserDataDictionary::Items().IsMusicUnlocked(MusicIds(uniqueId));
}

std::vector<int> MusicInfo::GetAllRandomBGMIds() {
  auto ids = Ids([](auto& track) { return track.enableForRandomBGM; });
  return ids.empty() ? GetAllDefaultItemIntBasedIds() : ids;
}

bool StageInfo::IsOwnedItem(int uniqueId) {
  return IsDefaultId(uniqueId) || UserDataDictionary::Items().IsStageUnlock(StageIds(uniqueId));
}

const StageData* StageInfo::GetStageDataByLevelId(int levelId) {
  return First([=](auto& stage) { return stage.levelId == levelId; });
}

Picture* StageData::LoadStageSprite() const { return Picture::Find("Stages/" + subSpriteName); }
Picture* StageData::LoadSmallStageSprite() const { return Picture::Find("Stages/" + subSpriteName + "Small"); }
