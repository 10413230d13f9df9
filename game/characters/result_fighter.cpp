#include "game/characters/result_fighter.h"

#include "engine/motion/moves.h"
#include "game/characters/character_asset_loader.h"
#include "game/characters/clan_art.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/character_localization.h"

using Model::GameResult;

void ResultFighter::Show(CharacterNameID character, GameResult result, bool isLocalPlayer, bool isDraw2KoSame) {
  shown = character;
  const ClanArt& clan = ClanArt::Of(CharNameIDConverter::GetClan(character));
  base->picture = Get<Picture>("Battle/Base" + clan.creature + "1");
  namePlate->picture = Get<Picture>("Kit/Pill" + clan.colour);
  nameText->text = CharacterLocalization(character).name();
  namePlate->node->SetActive(!Character_GlobalInfo::IsOnline());  // the player's card lies there
  pose->color.a = 0;
  CharacterAssetLoader::Get(character, this, [=, this](CharacterAssetLoader& loader) {
    if (loader.charID != shown) return;
    pose->picture = loader.LoadPoseCollection().GetPose(result, isLocalPlayer, isDraw2KoSame);
    pose->color.a = 1;
  });
  const bool won = isLocalPlayer ? Model::IsWinOfPlayer1(result) : Model::IsWinOfPlayer2(result);
  const bool lost = isLocalPlayer ? Model::IsWinOfPlayer2(result) : Model::IsWinOfPlayer1(result);
  const float size = won ? 1 : lost ? 0.74f : 0.86f;
  node->scale = {std::copysign(size, node->scale.x), size};
  nameText->node->scale.x = std::copysign(1.0f, node->scale.x);  // always readable
  if (!lost) Hop(won);
}

static Tween Bob(Node* pose, float height, float seconds, Ease ease) {
  return MoveY(pose, pose->rect->position.y + height, seconds).Ease(ease).Loops(Forever, Loop::BackAndForth);
}

Tween Leap(Node* pose) { return Bob(pose, 26, 0.3f, Ease::OutQuad); }

void ResultFighter::Hop(bool won) {
  if (won) pose->node->rect->position.y -= 24;  // the pose is a leap already
  hop = won ? Leap(pose->node) : Bob(pose->node, 8, 0.9f, Ease::InOutSine);
}

void ResultFighter::OnDisable() { hop.Kill(); }

SCENE_NAMES(ResultFighter, pose, base, namePlate, nameText)
