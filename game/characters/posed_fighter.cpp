#include "game/characters/posed_fighter.h"

#include "game/characters/character_asset_loader.h"
#include "game/characters/clan_art.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/character_global_info.h"

void PosedFighter::OnCreate() {
  if (facesLeft) pose->node->scale.x *= -1;
}

void PosedFighter::OnEnable() {
  if (showsPlayersFighter) Show(Character_GlobalInfo::GetMainPlayer().ID);
}

void PosedFighter::Show(CharacterNameID character) {
  shown = character;
  if (questionMark) questionMark->SetActive(false);
  const ClanArt& clan = ClanArt::Of(CharNameIDConverter::GetClan(character));
  base->picture = Get<Picture>("Battle/Base" + clan.creature + "4");
  if (ribbon) ribbon->picture = Get<Picture>("Kit/Ribbon" + clan.colour);
  if (card) card->picture = Get<Picture>("Curtain/Card" + clan.creature);
  pose->color = Color().Faded(0);
  CharacterAssetLoader::Get(character, this, [this](CharacterAssetLoader& loader) {
    if (loader.charID != shown) return;  // another fighter was set while this one loaded
    Picture* standing = loader.LoadPose_VS();
    pose->picture = showsWinPose ? loader.LoadPoseCollection().winPose : Ref(standing);
    // Winners are drawn in mid-leap, each at a different height: lower them until they stand.
    const Vec2 room = pose->node->LocalBox().Size() / standing->Size();
    const float leap = (pose->picture->part.min.y - standing->part.min.y) * standing->Size().y;
    if (!standingHeight) standingHeight = pose->node->rect->position.y;
    pose->node->rect->position.y = *standingHeight - leap * std::min(room.x, room.y);
    pose->color = Color();
  });
}

void PosedFighter::ShowSilhouette() {
  shown = CharacterNameID::UNKNOWN;
  if (questionMark) questionMark->SetActive(true);
  base->picture = Get<Picture>("Battle/BaseOctopus4");
  if (ribbon) ribbon->picture = Get<Picture>("Kit/RibbonAqua");
  pose->picture = Get<Picture>("Characters/Tako_Ninja_Pose_VS");
  pose->color = {0.11f, 0.07f, 0.26f};
}

SCENE_NAMES(PosedFighter, pose, base, ribbon, card, questionMark, facesLeft, showsPlayersFighter, showsWinPose)
