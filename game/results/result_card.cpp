#include "game/results/result_card.h"

#include "engine/core/write_number.h"
#include "game/characters/character_avatar_controller.h"
#include "game/characters/clan_art.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/language_manager.h"

void ResultCard::Show(const MatchSummary::Side& side) {
  card->picture = Get<Picture>("Kit/Card" + ClanArt::Of(CharNameIDConverter::GetClan(side.character)).colour);
  face->Setup(side.character, true);
  score->text = WithCommas(side.baseScore);  // without the win bonus, as during the battle
  bubbles->text = LanguageManager::GetTextFormat("LK.Result.BubblesLeft", {std::to_string(side.bubblesLeft)});
}

SCENE_NAMES(ResultCard, card, face, score, bubbles)
