#include "game/progression/quick_result.h"

#include "engine/motion/moves.h"
#include "game/characters/character_asset_loader.h"
#include "game/characters/character_avatar_controller.h"
#include "game/foundation/language_manager.h"
#include "game/progression/skipped_by_touch.h"

void QuickResult::Fill(const MatchSummary& match) {
  const bool won = Model::IsWinOfPlayer1(match.result);
  outcome->text = LanguageManager::GetText(match.Draw() ? "LK.Draw" : won ? "LK.YouWin" : "LK.YouLose");
  outcome->TakeStyle(match.HeadingStyle());
  confetti->SetActive(won);
  const MatchSummary::Side sides[] = {match.one, match.two};
  for (size_t i = 0; i < 2; i++) {
    faces[i]->Setup(sides[i].character, true);
    scores[i]->text = std::to_string(sides[i].baseScore);  // as the battle showed it
    bubbles[i]->text = LanguageManager::GetTextFormat("LK.Result.BubblesLeft", {std::to_string(sides[i].bubblesLeft)});
  }
}

// In the place of the title's own: who won leaps, who lost weeps and is smaller.
void QuickResult::BringFighter(const MatchSummary& match, bool mine) {
  auto own = fighters[mine ? 0 : 1];
  auto who = (mine ? match.one : match.two).character;
  CharacterAssetLoader::Get(who, this, [this, own, match, mine](CharacterAssetLoader& loader) {
    if (logo->Active()) return;  // the board is gone again
    auto guest = own->node->Copy(own->node->Parent());
    guest->Get<Image>()->picture = loader.LoadPoseCollection().GetPose(match.result, mine, false);
    own->node->SetActive(false);
    guests.push_back(guest);
    if (match.Draw()) return;
    if (mine == Model::IsWinOfPlayer1(match.result))
      MoveY(guest, guest->rect->position.y + 26, 0.3f).Ease(Ease::OutQuad).Loops(Forever, Loop::BackAndForth);
    else guest->scale = guest->scale * 0.8f;
  });
}

void QuickResult::TakeDown() {
  logo->SetActive(true);
  for (auto& guest : guests) Destroy(guest.Get());
  for (auto& own : fighters) own->node->SetActive(true);
  node->SetActive(false);
}

void QuickResult::OnStart() {
  const auto match = std::exchange(*untold, std::nullopt);
  if (!match) return node->SetActive(false);
  Fill(*match);
  logo->SetActive(false);
  for (size_t i = 0; i < fighters.size(); i++) BringFighter(*match, i == 0);
  const std::string play = playButton ? std::exchange(playButton->text, "LK.Result.Again") : "";
  const float height = node->rect->position.y;
  node->rect->position.y += 700;
  Sequence steps(this);
  steps.Append(MoveY(node, height, 0.4f).Ease(Ease::OutBack));
  steps.Append(Scale(outcome->node, 0, 0.35f).Ease(Ease::OutBack).Backwards()).Wait(8);
  steps.Append(MoveY(node, height + 700, 0.4f).Ease(Ease::InBack)).Then([this, play] {
    if (playButton) playButton->text = play;
    TakeDown();
  });
  node->GetOrAdd<SkippedByTouch>()->Watch(steps);
}

SCENE_NAMES(QuickResult, logo, confetti, outcome, playButton, faces, scores, bubbles, fighters)
