#include "game/foundation/game_info.h"

#include "engine/core/global.h"

static Global<MusicInfo> musicCatalogue;
static Global<StageInfo> stageCatalogue;

MusicInfo& GameInfo::music() { return musicCatalogue; }
StageInfo& GameInfo::stage() { return stageCatalogue; }

std::vector<int> MusicInfo::GetAllRandomBGMIds() {
  auto ids = Ids([](auto& track) { return track.enableForRandomBGM; });
  return ids.empty() ? GetAllDefaultItemIntBasedIds() : ids;
}

const StageData* StageInfo::GetStageDataByLevelId(int levelId) {
  return First([=](auto& stage) { return stage.levelId == levelId; });
}

Picture* StageData::LoadStageSprite() const { return Picture::Find("Stages/" + subSpriteName); }
Picture* StageData::LoadSmallStageSprite() const { return Picture::Find("Stages/" + subSpriteName + "Small"); }
