#include "game/results/user_battle_data_panel.h"

#include "engine/core/write_number.h"
#include "engine/motion/moves.h"
#include "game/foundation/font_styles.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/network_user_info.h"
#include "game/player_data/purse.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/results/win_star_animation_3d.h"

void UserBattleDataPanel::SetData(int shell, int win, int lose, int draw) {
  shellCountText->text = WithCommas(shell);
  winCountText->text = WithCommas(win);
  loseCountText->text = WithCommas(lose);
  drawCountText->text = WithCommas(draw);
}

void UserBattleDataPanel::PlayDataUpdateAnimation(Model::GameResult gameResult) {
  const auto own = UserDataDictionary::ToNetworkUserInfo();
  const int wins = own.win, losses = own.lose, draws = own.draw;
  const bool won = Model::IsWinOfPlayer1(gameResult), lost = Model::IsWinOfPlayer2(gameResult);
  const bool drawn = gameResult != Model::GameResult::NA && !won && !lost;
  SetData(Shells(), wins - won, losses - lost, draws - drawn);
  Sequence update(this);
  update.RealTime();
  update.Wait(1);  // until the page has slid in
  if (won) return RaiseWins(update, wins);
  if (!lost && !drawn) return;
  Label* count = (lost ? loseCountText : drawCountText).Get();
  update.Then([=] { count->color = {1, 0.5f, 0.5f}; });
  update.Append(TypewriterTextEx::DOText(count, WithCommas(lost ? losses : draws), 0.8f));
}

void UserBattleDataPanel::RaiseWins(Sequence& update, int wins) {
  Node* root = winTextRoot.Get();
  const Vec2 home = root->rect->position, aside = {50, 50};
  update.Append(Move(root, home + aside, 0.5f).Ease(Ease::OutBack)).Join(Scale(root, 6, 0.5f).Ease(Ease::OutBack));
  update.Then([=, this] {
    winStarParticle->PlayAnimation(root->WorldPosition());
    GameAudio::sound().PlayOneShot(starSound.Get());
  });
  update.Append(TypewriterTextEx::DOText(winCountText.Get(), WithCommas(wins), 0.5f)).Wait(0.5f);
  update.Append(Scale(root, 1, 0.5f).Ease(Ease::OutBounce)).Join(Move(root, home, 0.5f).Ease(Ease::OutBounce));
}

SCENE_NAMES(UserBattleDataPanel, shellCountText, winCountText, loseCountText, drawCountText, winTextRoot,
            winStarParticle, starSound)
