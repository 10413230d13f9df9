#include "game/online/rank_bar.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "game/economy/currency/currency_button.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/ranking_collection.h"

static bool IsHighest(const RankingConstraints& rank) { return rank.m_PointsToRankUp == -1; }

void RankBar::Show(PlayerRank rank, int battlePoints) {
  auto step = RankingCollection::Get(rank);
  if (!step) return;
  const bool highest = IsHighest(*step);
  const int to = step->m_PointsToRankUp + 1;  // the rank rises with the first point above `m_PointsToRankUp`
  thisRank->picture = step->SpriteDefault;
  if (nextRank) {
    nextRank->picture = RankingCollection::GetRankSprite(step->RankUp());
    nextRank->node->SetActive(!highest);
  }
  filled->fill = highest ? 1 : std::clamp(float(battlePoints) / float(to), 0.0f, 1.0f);
  if (words)
    words->text = highest ? LanguageManager::GetText("LK.Result.HighestRank")
                  : battlePoints < to
                      ? LanguageManager::GetTextFormat("LK.Result.PointsToRank", {WithCommas(to - battlePoints)})
                      : "";  // the new rank is about to be shown
  numbers->text = WithCommas(battlePoints) + (highest ? "" : " / " + WithCommas(to));
}

Sequence RankBar::Run(PlayerRank rank, int before, int after) {
  Show(rank, before);
  Sequence run(this);
  run.Append(Tween::Over(this, 0.75f, [=, this](float share, int) {
               Show(rank, before + int(std::lround(share * float(after - before))));
             }).Ease(Ease::Linear));
  return run;
}

SCENE_NAMES(RankBar, thisRank, nextRank, filled, words, numbers)
