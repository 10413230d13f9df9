#include "game/tutorial/demo_canvas.h"

#include "engine/motion/moves.h"
#include "engine/ui/canvas.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

static constexpr float FLIGHT = 0.4f;  // seconds of what flies up to the paper

// ---- The paper

void DemoCanvas::SetStars(int number) {
  stars = {firstStar};
  while (int(stars.size()) < number)
    stars.push_back(Ref<Image>(firstStar->node->Copy(firstStar->node->Parent())->Get<Image>()));
  firstStar->node->Parent()->SetActive(number > 0);
}

void DemoCanvas::Say(const std::string& newTitle, const std::string& newCaption,
                     const std::vector<std::string>& values) {
  paper->SetActive(true);
  title->node->SetActive(!newTitle.empty());
  title->text = LanguageManager::GetText(newTitle);
  caption->node->SetActive(!newCaption.empty());
  caption->text = LanguageManager::GetTextFormat(newCaption, values);
  PunchScale(paper.Get(), {0.08f, 0.08f}, 0.3f, 2, 0.4f);
}

// ---- Large words

Routine DemoCanvas::Announce(std::string words, float seconds) {
  auto node = announcement->node;
  const Vec2 home = node->rect->position;
  announcement->text = LanguageManager::GetText(words);
  node->SetActive(true);
  co_await Seconds{seconds - FLIGHT};
  MoveY(node, paper->rect->position.y + CanvasOf(node)->Size().y / 2, FLIGHT).Ease(Ease::InQuad);
  Scale(node, 0.3f, FLIGHT).Ease(Ease::InQuad);
  co_await Seconds{FLIGHT};
  node->SetActive(false);
  node->rect->position = home;
}

Routine DemoCanvas::Praise(std::string words, float seconds) {
  praise->text = LanguageManager::GetText(words);
  praise->node->SetActive(true);
  rays->SetActive(true);
  GameAudio::sound().PlayOneShot(GameAudio::commonSounds().correctSound.Get());
  co_await Seconds{seconds / 2};
  if (reached < stars.size()) {
    auto next = stars[reached++];
    next->picture = star;
    PunchScale(next->node, {0.9f, 0.9f}, 0.5f, 3, 0.5f);
  }
  co_await Seconds{seconds / 2};
  praise->node->SetActive(false);
  rays->SetActive(false);
}

// ---- The player's turn

void DemoCanvas::ShowDone(int number, int of) {
  tally->node->SetActive(of > 1);
  tally->text = LanguageManager::GetTextFormat("LK.Lesson.Done", {std::to_string(number), std::to_string(of)});
}

void DemoCanvas::ShowWatch(bool on) {
  textWatch->SetActive(on);
  shield->SetActive(on);
}

void DemoCanvas::ShowNowYouTry(bool on) {
  static constexpr float FILL = 0.5f;
  nowYouTryButton->node->SetActive(on);
  if (!on) return;
  nowYouTryButton->fill = 0;
  Change(nowYouTryButton.Get(), &Image::fill, 1.0f, FILL).Ease(Ease::InBack);
  nowYouTryText->scale = {};
  Scale(nowYouTryText.Get(), 1, FILL).Ease(Ease::OutBounce).Delay(FILL);
}

void DemoCanvas::ShowCross(Vec2 place) {
  auto cross = redCross->Copy(node);
  cross->rect->position = CanvasOf(node)->FromWorld(place);
}

void DemoCanvas::Clear() {
  for (auto one : {announcement->node, praise->node}) one->SetActive(false);
  for (auto one : {rays, textWatch, shield}) one->SetActive(false);
  ShowNowYouTry(false);
  ShowDone(0, 0);
}

// ---- Their ways in

void DemoStageTextAnimations::OnEnable() {
  static constexpr float LANDS = 0.5f;
  KillTweens(node);
  node->scale = {};
  Scale(node, 1, LANDS).Ease(Ease::OutBounce).Done(this, [this] { Shake(node, 1, {5, 5}); });
}

void RedCrossForDemoAnimation::OnStart() {
  static constexpr float AWAY = 14, SECONDS = 1;  // units
  GameAudio::sound().PlayOneShot(incorrectActionClip.Get());
  const float side = UserDataDictionary::Settings().FlipNegateX() == 1 ? AWAY : -AWAY;
  Move(node, node->rect->position + Vec2{side, AWAY}, SECONDS).Done(this, [this] { Destroy(node); });
}

SCENE_NAMES(DemoCanvas, paper, title, caption, star, firstStar, announcement, praise, rays, textWatch, nowYouTryButton,
            nowYouTryText, tally, shield, redCross)
SCENE_NAMES(DemoStageTextAnimations)
SCENE_NAMES(RedCrossForDemoAnimation, incorrectActionClip)
