#include "game/battle_model/hud/knock_out_stage.h"

#include "engine/core/clock.h"
#include "engine/motion/moves.h"
#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/view/view_core.h"
#include "game/battle_model/view/view_objects.h"
#include "game/characters/character_asset_loader.h"

void KnockOutStage::OnCreate() {
  stripes = std::make_unique<Material>();
  band->material = stripes.get();
}

void KnockOutStage::OnEnable() {
  static constexpr float GAP = 500;  // between the fighters
  const auto match = CurrentMatch();
  const auto result = match ? match->GameResult() : Model::GameResult::NA;
  // If both sides still have bubbles, the match has ended because a player left it.
  const bool knockOut =
      result != Model::GameResult::NA && !Model::IsTimeout(result) &&
      (!match->Player1.BubblesRemainingOnMatchConclusion || !match->Player2.BubblesRemainingOnMatchConclusion);
  scene->node->SetActive(knockOut);
  if (!knockOut) return;
  words->rect->size.x = GAP;
  auto& view = *View_Core::Instance();
  for (auto [side, fighter] : {std::pair{&left, view.LeftPlayer.Get()}, {&right, view.RightPlayer.Get()}}) {
    const auto& player = *fighter->TargetModelPlayer();
    const bool first = player.ID == Model::Player::One;
    Show(*side, player, first ? Model::IsWinOfPlayer1(result) : Model::IsWinOfPlayer2(result));
  }
  Start(&KnockOutStage::Play);
}

void KnockOutStage::Show(Side& side, const Model::Model_Player& player, bool won) {
  static constexpr Color SQUIDS = Color::Hex(0xF0405AFF), OCTOPUSES = Color::Hex(0x3F86F5FF),
                         GUESTS = Color::Hex(0x2FB8A8FF), NOBODY = Color::Hex(0x9A66F5FF);
  static constexpr Color CLANS[] = {SQUIDS, OCTOPUSES, GUESTS, GUESTS};
  if (won) band->color = CLANS[size_t(player.Clan)];
  else if (CurrentMatch()->GameResult() == Model::GameResult::DoubleKO) band->color = NOBODY;
  const float size = won ? 1.3f : 0.95f;
  side.pose->node->scale = {std::copysign(size, side.pose->node->scale.x), size};
  CharacterAssetLoader::Get(player.Name, this, [&side, won](CharacterAssetLoader& loader) {
    const auto poses = loader.LoadPoseCollection();
    side.pose->picture = won ? poses.winPose : poses.losePose;
  });
}

Routine KnockOutStage::Play() {
  static constexpr float OPENS = 0.16f, CLOSES = 0.2f, STAYS = 1.16f, WIDTHS_PER_SECOND = 0.35f;
  scene->opacity = 0;
  band->node->scale.y = 0;
  Fade(scene.Get(), 1, OPENS / 2);
  ScaleY(band->node, 1, OPENS).Ease(Ease::OutBack);
  for (const double begun = now.time; now.time < begun + STAYS; co_await NextFrame{})
    stripes->offset.x = -WIDTHS_PER_SECOND * float(now.time - begun);
  for (auto& side : {left, right}) side.entrance->Leave();
  ScaleY(band->node, 0, CLOSES).Ease(Ease::InQuad);
  Fade(scene.Get(), 0, CLOSES);
}

SCENE_NAMES(KnockOutStage, scene, band, words, left, right)
