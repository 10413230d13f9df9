// Follows a match from what its two devices tell each other, as a third one would that belongs to neither. It takes the
// shots for what they are, and nobody's word for his rings. A minute of play costs it a third of a millisecond.
#pragma once
#include <array>
#include <optional>

#include "game/battle_model/model/headless_match.h"

namespace Model {

class Umpire : public Object {
public:
  Umpire(const SideSetup& one, const SideSetup& two, int gameDuration = 0);  // shown seconds; 0: who knows, -1: no end
  void TakeDice(Player who, int64_t dice) { model.GetPlayer(who).Dice = dice; }  // before his first bubbles

  // What happens; all times are seconds since the fight began
  bool Hear(Player who, const PeerAction& action, float time);  // false when it can't be: nobody else is to hear of it
  void PlayTo(float time);
  void Leave(Player who);  // whoever was as good as beaten has lost

  // What he sees
  std::optional<GameResult> Result() const;  // NA: it goes on; none: it isn't clear
  // To who has told an end, in the other one's name: how it ended, or that it goes on. None: that isn't clear yet, and
  // he will say it again.
  std::optional<PeerAction> AnswerTo(Player who) const;
  Peer_Rings::Kinds RingsOf(Player who, float time);  // then, or when the match had ended
  std::array<int, 2> CountBubbles();                  // at the end of the match, or else when nothing flies any more
  float StunOf(Player who) { return model.GetPlayer(who).StunnedTime; }
  float MeterOf(Player who) { return model.GetPlayer(who).RevengeSuperLevel(); }

private:
  std::array<Peer_Rings::Kinds, 2> Rings();  // now, or when the match had ended
  std::array<int, 2> BubblesLeft();          // in them
  void Step();
  void End(GameResult result);
  void HearEnd(Player who, GameResult told);
  bool SomethingFlies() const;
  bool SomebodyIsBeaten() const;  // and has a moment to draw level
  bool TimeMayBeUp() const;

  const int gameDuration;
  Model_Events events;
  Model_Presentation view;
  Model_Records records;
  Model_Core model;
  std::optional<std::array<Peer_Rings::Kinds, 2>> atEnd;  // the rings, once it has ended
  GameResult result = GameResult::NA;
  std::array<int, 2> admitted{};  // defeats
  float doubtUntil = 0;  // the match's time: somebody has seen an end, and his last shots may still be on their way
  int steps = 0;
};

}  // namespace Model
