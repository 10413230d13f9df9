#include "game/characters/character_name_controller.h"

#include "engine/core/in_capitals.h"
#include "game/characters/clan_art.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/font_styles.h"
#include "game/foundation/language_manager.h"

void CharacterNameController::SetCharacterId(CharacterNameID id) {
  _charId = id;
  RefreshText();
  if (id == CharacterNameID::UNKNOWN) return;
  if (auto data = CharacterDataManager::Get(id)) style = data->nameStyle;
  const ClanArt& clan = ClanArt::Of(CharNameIDConverter::GetClan(id));
  if (ribbon) ribbon->picture = Get<Picture>("Kit/Ribbon" + clan.colour);
  if (stand) stand->picture = Get<Picture>("Battle/Base" + clan.creature + "4");
  selectionChanged.Raise(id);
  RefreshFont();
  EnsureMinimumWidth();
}

void CharacterNameController::EnsureMinimumWidth() {
  constexpr float leastWidth = 500;
  if (float width = node->rect ? node->LocalBox().Size().x : leastWidth; width < leastWidth)
    node->rect->size.x += leastWidth - width;
  nameText->fontSize = raceText->FontSize() * 1.3f;
}

void CharacterNameController::OnEnable() {
  Refresh();
  Listen(*LanguageManager::OnLanguageChanged, &CharacterNameController::Refresh);
}
void CharacterNameController::Refresh() {
  RefreshText();
  RefreshFont();
}

void CharacterNameController::RefreshText() {
  if (_charId == CharacterNameID::UNKNOWN) {
    nameText->text = raceText->text = "";
  } else if (auto data = CharacterDataManager::Get(_charId)) {
    nameText->text = InCapitals(data->localizedText().name());
    raceText->text = InCapitals(data->localizedText().clan());
  }
}

void CharacterNameController::RefreshFont() {
  if (_charId == CharacterNameID::UNKNOWN) return;
  auto data = CharacterDataManager::Get(_charId);
  if (!data) return;
  static constexpr std::array LOOKS = {FontSubStyle::TAKO_BLUE_LINE_O2,    FontSubStyle::IKA_RED_LINE_O2,
                                       FontSubStyle::CELEB_PURPLE_LINE_O2, FontSubStyle::SPEC_ORANGE_LINE_O2,
                                       FontSubStyle::SPEC_TEAL_LINE_O2,    FontSubStyle::YELLOW_LINE};
  for (RichText* label : {nameText.Get(), raceText.Get()}) {
    auto look = label->node->GetOrAdd<FontResponser>();
    look->subStyle = LOOKS.at(size_t(data->nameStyle));
    look->Refresh();
  }
}

SCENE_NAMES(CharacterNameController, _charId, style, nameText, raceText, ribbon, stand, selectionChanged)
