#include "game/progression/prizes_panel.h"

#include "engine/motion/moves.h"
#include "game/battle_model/results/match_summary.h"
#include "game/economy/currency_collection.h"
#include "game/economy/public_wager_data.h"
#include "game/foundation/game_audio.h"

Sequence PrizesPanel::ShowPrizes() {
  Sequence prizes(this);
  if (!Model::IsWinOfPlayer1(MatchSummary::Current().result) || PublicWagerData::lastPrize <= 0) return prizes;
  currency->picture = CurrencyCollection::Get(PublicWagerData::GetSelectedWagerData().m_currency).icon;
  count->text = "+" + std::to_string(PublicWagerData::lastPrize);
  prizes.Then([] { GameAudio::PlayPurchaseSound(); });
  prizes.Append(Scale(WagerPrize.Get(), 1, 0.5f).Ease(Ease::OutBack)).Wait(1.5f);
  prizes.Append(Scale(WagerPrize.Get(), 0, 0.3f).Ease(Ease::InBack));
  return prizes;
}

SCENE_NAMES(PrizesPanel, WagerPrize, currency, count)
