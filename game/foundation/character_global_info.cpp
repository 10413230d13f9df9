#include "game/foundation/character_global_info.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "game/foundation/char_name_id_converter.h"

static Global<int> stage{1};
static Global<CharacterInfo> playerOrLeft, opponentOrRight;
static Global<bool> leftInit{false}, rightInit{false};

int Character_GlobalInfo::stage_CurrentLevel() { return stage; }
void Character_GlobalInfo::SetStage_CurrentLevel(int level) { stage = std::clamp(level, 1, 12); }

void Character_GlobalInfo::SetLeftPlayer(CharacterNameID nameID) {
  SetCharacterInfo(playerOrLeft, nameID);
  leftInit = true;
  CheckCharactersInit();
}

void Character_GlobalInfo::SetRightPlayer(CharacterNameID nameID) {
  SetCharacterInfo(opponentOrRight, nameID);
  rightInit = true;
  CheckCharactersInit();
}

CharacterInfo Character_GlobalInfo::GetLeftPlayer() { return playerOrLeft; }
CharacterInfo Character_GlobalInfo::GetRightPlayer() { return opponentOrRight; }

void Character_GlobalInfo::SetCharacterInfo(CharacterInfo& info, CharacterNameID nameID) {
  info = {nameID, CharNameIDConverter::GetClan(nameID), CharNameIDConverter::CharNameIdToJSonId(nameID),
          CharNameIDConverter::StageOrder(nameID)};
}

void Character_GlobalInfo::CheckCharactersInit() {
  if (leftInit && rightInit) charactersInitiated = true;
}

CharacterClan Character_GlobalInfo::GetClan(CharacterNameID id) { return CharNameIDConverter::GetClan(id); }

std::string Character_GlobalInfo::ToString(CharacterClan clan) {
  switch (clan) {
    case CharacterClan::IKA: return "Ika_";
    case CharacterClan::TAKO: return "Tako_";
    case CharacterClan::SPECIAL: return "Special_";
    default: return "Unknown";
  }
}

void Character_GlobalInfo::LeaveLeague() {
  isVOSKMode = false;
  VOSKMatchID = "";
  VOSKplayerID = "";
}

bool Character_GlobalInfo::IsFirstBossFightMatch() { return gameMode == GameMode::ADVENTURE_NORMAL && stage == 12; }

int Character_GlobalInfo::GetAdventurePearlRewardsCount_Normal(int score) { return std::max(score / 100, 0); }
int Character_GlobalInfo::GetAdventurePearlRewardsCount_Ex(int score) {
  return 3 * GetAdventurePearlRewardsCount_Normal(score);
}

void Character_GlobalInfo::OnCreate() { KeepAcrossScenes(node); }

SCENE_NAMES(Character_GlobalInfo)
