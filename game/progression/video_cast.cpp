#include "game/progression/video_cast.h"

#include "engine/resources/asset.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/adventure_level_data.h"

using enum CharacterNameID;

// The player's fighter comes first in its clan's row. The mermaid and the shark come last in the squids' row.
static std::vector<CharacterNameID> RowOf(bool squids) {
  std::vector<CharacterNameID> row = squids ? std::vector{IKA_BOXER, IKA_WAITRESS, IKA_COWBOY, IKA_SENATOR}
                                            : std::vector{TAKO_CHEF, TAKO_CLOWN, TAKO_HERO, TAKO_ROCKSTAR};
  const auto own = Character_GlobalInfo::GetMainPlayer();
  if ((own.clan == CharacterClan::TAKO) == squids) return row;
  std::erase(row, own.ID);
  const bool guest = own.clan != CharacterClan::IKA && own.clan != CharacterClan::TAKO;
  row.insert(guest ? row.begin() + 3 : row.begin(), own.ID);
  row.resize(4);
  return row;
}

void VideoCast::OnCreate() {
  switch (who) {
    case Who::Own: cast = {Character_GlobalInfo::GetMainPlayer().ID}; break;
    case Who::Boss: cast = {AdventureLevelDataCollection::Get(12)->GetSettingByCurrentCharacter()->AICharacter}; break;
    default: cast = RowOf(who == Who::Squids);
  }
  Show();
}

void VideoCast::OnFrame() {
  if (pose != shown) Show();
}

// Pictures from battle animations show the fighter smaller, higher up and mirrored: compensate for that.
void VideoCast::Show() {
  shown = pose;
  const std::string& ending = poses[size_t(pose)];
  const bool battle = ending.starts_with("/");
  for (size_t i = 0; i < figures.size(); i++) {
    Image& figure = *figures[i];
    figure.picture = Get<Picture>("Characters/" + CharNameIDConverter::ToString(cast[i]) + ending);
    figure.node->rect->size = battle ? Vec2{526, 526} : Vec2{430, 400};
    figure.node->rect->pivot.y = battle ? 0.325f : 0.1125f;
    figure.node->scale.x = battle ? -1 : 1;
  }
}

SCENE_NAMES(VideoCast, who, figures, poses, pose)
