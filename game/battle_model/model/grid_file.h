// Ring grids as files: one for each character, and those of the adventure's stages. They lie in Battle/grids/ of the
// content. Puzzles have no armour, and all cells are written, since the ring battle reads the same files.
#pragma once
#include <string>
#include <string_view>

#include "game/battle_model/model/match_setup.h"
#include "game/foundation/character_name_id.h"

namespace Model {

JSONGridData ParseGrid(std::string_view json, const std::string& name);  // what can't be read is logged and stays empty
JSONGridData LoadGrid(const std::string& name);                          // "Ika_6", "Level3_Button_vsCpuLevel"
std::string CharacterGridName(CharacterNameID character);                // "Ika_6"

}  // namespace Model
