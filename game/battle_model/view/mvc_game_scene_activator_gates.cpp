// The gates before a battle: two halves close over the screen, each with its fighter, and open on the battle's scene.
#include "engine/motion/moves.h"
#include "game/battle_model/view/mvc_game_scene_activator.h"
#include "game/characters/char_name_id_converter.h"
#include "game/characters/character_bundle.h"
#include "game/characters/character_data.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/user_data_dictionary.h"

static bool PlayerStandsLeft() {
  return Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL || UserDataDictionary::Settings().FlipNegateX() != -1;
}

Routine MVC_GameScene_Activator::CloseGates() {
  Canvas_BattleGates->node->SetActive(true);
  MoveGatesOutsideOfScreen(true);
  LoadCharacterSprites();
  if (Character_GlobalInfo::IsOnline()) SetupNetworkUserInfo();
  GameAudio::SwitchMusicOneShot(musicOnGatesClose.Get());
  for (auto gate : {&left, &right}) {
    gate->container_TopNetworked->SetActive(Character_GlobalInfo::IsOnline());
    gate->container_TopLAN->SetActive(!Character_GlobalInfo::IsOnline());
    MoveX(gate->container_PlayerSide.Get(), animPos_Gates, animTime_GateClose).Ease(Ease::OutBounce);
  }
  co_await Seconds{animTime_GateClose};
  Start(&MVC_GameScene_Activator::ShowVersus);
}

Routine MVC_GameScene_Activator::ShowVersus() {
  VSParticle->SetActive(true);
  co_await Seconds{delay_ExplosionFromStartToVisual};

  VSImage->SetActive(true);
  const Vec2 size = VSImage->scale;
  VSImage->scale.x = -size.x;
  Scale(VSImage.Get(), size, animTime_VSImage).Ease(Ease::OutElastic);
  GameAudio::PlayMusicOneShot(musicOnVSGraphics.Get());
  for (auto gate : {&left, &right}) MoveY(gate->container_BottomInfo.Get(), 0, animTime_BottomInfo).Ease(Ease::OutQuad);
  co_await Seconds{animTime_BottomInfo};

  VSGradient->SetActive(true);
  ScaleX(VSGradient.Get(), 0.6f, animTime_VSGradient).Ease(Ease::OutElastic);
  co_await Seconds{animTime_VSGradient};

  for (auto gate : {&left, &right}) MoveY(gate->container_TopInfo.Get(), 0, animTime_TopInfo).Ease(Ease::OutQuad);
  co_await Seconds{animTime_TopInfo};
  co_await Seconds{animTime_BattleEnhancer};
  if (auto done = std::exchange(onCloseDoneAction, nullptr)) done();

  if (Character_GlobalInfo::gameMode != GameMode::PVP_NETWORKED) co_await Seconds{2};
  if (Character_GlobalInfo::IsOnline()) co_await Seconds{animTime_AllowViewingTime};
  LoadNextScene();
  Start(LoadNextScene_InitialiseScene());
}

void MVC_GameScene_Activator::MoveGatesOutsideOfScreen(bool instantMove) {
  if (!showsBattleGates) return;
  for (auto& part : {VSImage, VSGradient, VSParticle}) part->SetActive(false);
  const float outside = Canvas_BattleGates->Size().x / 2;
  auto move = [&](View_BattleGates_Side& gate, float x) {
    if (instantMove) gate.container_PlayerSide->rect->position.x = x;
    else return MoveX(gate.container_PlayerSide.Get(), x, animTime_GateOpen);
    return Tween();
  };
  move(left, -outside);
  Tween last = move(right, outside);
  if (!instantMove)
    last.Done(this, [this] {
      if (auto done = std::exchange(onOpenDoneAction, nullptr)) done();
    });
}

// ---- Who stands on them

static void Dress(View_BattleGates_Side& gate, CharacterNameID id, bool leftSide) {
  static constexpr std::array<const char*, 4> CLANS = {"Ika", "Tako", "Mermaid", "Shark"};
  const std::string clan = CLANS[size_t(CharNameIDConverter::GetClan(id))], name = CharNameIDConverter::ToString(id);
  gate.image_Background->picture = Get<Picture>("PvPVs/BG_" + clan);
  gate.image_ClanSymbol->picture = Get<Picture>("PvPVs/BG_" + clan + "_Icon");

  auto bundle = Get<CharacterBundle>(CharacterBundle::PathOf(id));
  gate.image_CharacterPose->picture = bundle ? bundle->FindPicture(name + "_Pose_VS") : nullptr;

  std::string shown = CharNameIDConverter::ToString_NameOnly(id);
  std::ranges::replace(shown, '_', ' ');
  gate.text_Name->text = shown;
  if (auto data = CharacterDataManager::Get(id); data && !Character_GlobalInfo::IsOnline()) {
    // BALANCE_LOWATTACK is "Balance_LowAttack".
    std::string type = NameOf(data->type);
    for (size_t i = 1; i < type.size(); i++)
      if (type[i - 1] != '_') type[i] = char(std::tolower(type[i]));
    for (const char* word : {"attack", "defence", "speed"})
      if (size_t at = type.find(word); at != type.npos && at > 0 && type[at - 1] != '_')
        type[at] = char(std::toupper(type[at]));
    gate.image_Stats->picture = Get<Picture>("Characters/Type/" + type + (leftSide ? "_Left" : "_Right"));
  }
  gate.gateLoaded = true;
}

void MVC_GameScene_Activator::LoadCharacterSprites() {
  const bool playerLeft = PlayerStandsLeft();
  Dress(playerLeft ? left : right, Character_GlobalInfo::GetMainPlayer().ID, playerLeft);
  Dress(playerLeft ? right : left, Character_GlobalInfo::GetOpponentPlayer().ID, !playerLeft);
}

void MVC_GameScene_Activator::SetupNetworkUserInfo() {
  auto fill = [](View_BattleGates_Side& gate, const NetworkUserInfo& player) {
    gate.text_UserID->text = player.userName;
    gate.text_PlayerPoints->text = std::to_string(player.playerPoint);
    gate.text_Starfish->text = std::to_string(player.currentCharacterBP);
    gate.image_Flag->picture = Get<Picture>("Countryflags/" + NameOf(player.flag));
  };
  const bool playerLeft = PlayerStandsLeft();
  fill(playerLeft ? left : right, UserDataDictionary::ToNetworkUserInfo());
  fill(playerLeft ? right : left, CloudOpponent::current());
}
