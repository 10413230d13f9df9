// The code builds names of pictures and texts from parts, like "Hud/Portrait" + "Squid". Each possible name must exist.
#include <gtest/gtest.h>

#include "engine/graphics/picture.h"
#include "engine/scene/template.h"
#include "game/battle_model/hud/revenge_animation_controller.h"
#include "game/battle_model/model/player_message.h"
#include "game/characters/character_asset_loader.h"
#include "game/characters/clan_art.h"
#include "game/foundation/item_ids.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/achievement_info.h"
#include "game/player_data/battle_bonus.h"
#include "game/player_data/character_data.h"
#include "game/player_data/cosmetics.h"
#include "server/protocol/flag.h"
#include "tests/play/game.h"

using Parts = std::vector<std::string>;

static std::string missing;

static void CheckPictures(const Parts& kinds, const Parts& names, const std::string& end = "") {
  for (auto& kind : kinds)
    for (auto& name : names)
      if (!Picture::Exists(kind + name + end)) missing += kind + name + end + "\n";
}
static void CheckTexts(const std::string& kind, const Parts& names, const std::string& end = "") {
  for (auto& name : names)
    if (LanguageManager::IsNullOrEmpty(kind + name + end)) missing += kind + name + end + "\n";
}
static void CheckLook(Picture* picture, const std::string& whose) {
  if (!picture) missing += "A look of " + whose + "\n";
}

template <class E> static Parts NamesOfAll(int from = 0) {
  Parts names;
  for (auto& [name, value] : NamesOf(E()).all)
    if (value >= from) names.push_back(name);
  return names;
}

static void CheckClans() {
  for (auto clan : {CharacterClan::IKA, CharacterClan::TAKO, CharacterClan::SPECIAL, CharacterClan::SHARK}) {
    const ClanArt& art = ClanArt::Of(clan);
    CheckPictures({"Hud/Portrait", "Hud/PortraitBack", "Hud/Strip", "Hud/Score", "Hud/CountFill", "Battle/Gate"},
                  {art.creature});
    CheckPictures({"Battle/Base"}, {art.creature + "1", art.creature + "4"});
    CheckPictures({"PvPVs/BG_"}, {art.sign, art.sign + "_Icon"});
    CheckPictures({"Characters/ClanSymbols/"}, {art.sign});
    CheckPictures({"Kit/Pill", "Kit/Ribbon"}, {art.colour});
  }
  CheckPictures({"Hud/Portrait", "Hud/PortraitBack"}, {"Guest"});
  for (std::string sign : {"Ika", "Tako", "Mermaid"})
    CheckPictures({"Icon_" + sign}, {"_Inactive", "_Active1", "_Active2", "_Active3", "_Active4"});
  CheckTexts("LK.", NamesOfAll<CharacterClan>());
}

static void CheckFighters() {
  for (auto& fighter : CharacterDataManager::instance().items) {
    const std::string name = NameOf(fighter.characterId);
    CheckPictures({"Avatars/"}, {name + "_Specific_Face_A"});
    CheckTexts("LK.Character." + name + ".", {"characterDescription", "like", "dislike"});
    for (auto of : {CharacterAssetLoader::LoadResource_CharacterStatTypeIcon,
                    CharacterAssetLoader::LoadResource_CharacterStatTypeDetailed})
      CheckPictures({""}, {of(fighter.characterId)->path});
  }
}

static void CheckLooks() {
  auto& switchers = SwitcherCollection::instance();
  for (auto& one : switchers.list)
    for (int level : {1, 2, 3, 4}) CheckLook(switchers.GetSwitcherSpriteByData(one, level), one.image);
  auto& boards = BattleGridCollection::instance();
  for (auto& one : boards.list)
    CheckLook(boards.GetBattleGridSpriteByData(one), one.image),
        CheckLook(boards.GetBattleGridTileSpriteByData(one), one.image);
  for (auto& one : BubblesCollection::instance().list)
    for (int type = 1; type <= int(Model::BubbleTypes::Green); type++)
      CheckLook(BubblesCollection::GetBubbleSpriteByData(one, Model::BubbleTypes(type)), NameOf(one.family));
  for (auto& one : switchers.list) CheckTexts("LK.SwitcherTitle.", {one.image});
  for (auto& one : boards.list) CheckTexts("LK.BattleGridTitle.", {one.image});
  for (auto& one : BubblesCollection::instance().list) CheckTexts("LK.BubbleTitle.", {NameOf(one.family)});
}

static void CheckSupers() {
  Node* super = Instantiate("Battle/Super", nullptr, false);
  auto& side = *super->InChildren<RevengeCharacterInformation>();
  for (auto& [name, value] : NamesOf(Model::BubbleTypes()).all) {
    const Model::BubbleTypes kind{value};
    if (!IsSuperType(kind)) continue;
    CheckTexts("LK.Ball.", {name});
    if (!side.m_BubbleInfo.glow.contains(kind)) missing += std::string("The glow of ") + name + "\n";
    if (!side.m_RevengeClips.shots.contains(kind)) missing += std::string("The sound of ") + name + "\n";
  }
  Destroy(super);
}

static void CheckOthers() {
  CheckPictures({"Countryflags/"}, NamesOfAll<Flag>());
  for (auto& name : NamesOfAll<AchievementIds>()) {
    const auto id = *ValueOf<AchievementIds>(name);
    if (!*AchievementInfo::GetSocialAchievementId(id)) continue;
    CheckPictures({"Medals/"}, {AchievementInfo::Get(id).medal});
    CheckTexts("LK.Achievement.", {name});
  }
  CheckTexts("LK.Region.", NamesOfAll<PlayerRegion>(1));
  CheckTexts("LK.Message.", NamesOfAll<Model::HitComboType>(1));
  CheckTexts("LK.Message.", NamesOfAll<Model::Techniques>(1));
  for (auto& row : BattleBonusConfig::config().data) CheckTexts("LK.BATTLE_BONUS.", {row.bonus}, ".DESC");
  CheckTexts("LK.Customization.", NamesOfAll<CustomizationTier>(1));
}

TEST(PlayAssetNames, EveryPictureAndTextNameBuiltByTheCodeExists) {
  Game game;
  EXPECT_EQ(game.Ask([] { return CheckClans(), CheckFighters(), CheckLooks(), CheckSupers(), CheckOthers(), missing; }),
            "");
}
