#include "game/battle_model/view/view_announcements.h"

#include "engine/graphics/animation/animation.h"
#include "game/foundation/character_global_info.h"

void Show(const Ref<Node>& announcement, bool on) {
  if (announcement) announcement->SetActive(on);
}

float LengthOf(const Ref<Node>& announcement) {
  auto animation = announcement ? announcement->InChildren<Animation>(true) : nullptr;
  return animation ? animation->Length() : 0;
}

View_Announcements::Texts View_Announcements::AnnouncementsForMode() const {
  Texts texts{.over = animText_MatchConclusionPartOne,
              .won = animText_MatchConclusionPartTwo,
              .lost = animText_MatchConclusionPartTwo};
  switch (Character_GlobalInfo::gameMode) {
    case GameMode::ADVENTURE_PUZZLE:
      return {.ready = animTextPuzzleThisIsAPuzzle,
              .go = animTextPuzzleTryAndSolveIt,
              .won = animTextPuzzleYouCracked,
              .lost = animTextPuzzleOutofBubbles,
              .attackCounter = animTextAttackCounter};
    case GameMode::ADVENTURE_EXTREME:
      return {.ready = animExBattleRealDeal,
              .go = animExBattleDoNotBackDown,
              .won = animExBattleVictory,
              .lost = animExBattleDefeated};
    case GameMode::PVP_LAN:
    case GameMode::QUICK_PLAY:
    case GameMode::TUTORIAL: return texts;
    default:
      texts.ready = animText_AreYouReady;
      texts.go = animText_GameOn;
      return texts;
  }
}
