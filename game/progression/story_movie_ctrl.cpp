#include "game/progression/story_movie_ctrl.h"

#include "engine/scene/scene.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/progression/adventure_post_match.h"

constexpr float openingSwitchesSound = 28.5f;  // seconds into the opening video; then OPBGM2 replaces its own sound

void StoryMovieCtrl::PlayOP() {
  SetOP();
  MoveToStoryVideoScene();
}

void StoryMovieCtrl::PlayED() {
  SetED();
  MoveToStoryVideoScene();
}

void StoryMovieCtrl::MoveToStoryVideoScene() {
  if (ActiveScene() == "StoryVideo") return;
  prevScene = ActiveScene();
  AsyncSceneLoader::LoadWithLoadingScreen("StoryVideo");
}

void StoryMovieCtrl::ChooseVideo() {
  switch (videoType) {
    case OP: videoFileName = "StoryOP", nextScene = "QuickPlay"; break;
    case ED: videoFileName = "StoryED", nextScene = "Credits"; break;
    default: nextScene = prevScene;
  }
}

void StoryMovieCtrl::OnStart() {
  ChooseVideo();
  const std::string video = "Video/" + videoFileName;
  if (!HasTemplate(video)) return AsyncSceneLoader::LoadWithLoadingScreen(nextScene);
  GameAudio::ResetMusic();
  player->clip = Get<Template>(video);
  player->ended.Add(this, &StoryMovieCtrl::OnVideoEnd);
  player->Play();
  if (videoType == OP) Start(&StoryMovieCtrl::SwitchOpeningSound);
  skipButton->click.Add(this, &StoryMovieCtrl::OnSkip);
}

Routine StoryMovieCtrl::SwitchOpeningSound() {
  co_await Until{[this] { return player->Time() >= openingSwitchesSound; }};
  player->Sound()->Stop(0.3f);
  GameAudio::SwitchMusic(OPBGM2.Get(), 0, 0);
}

void StoryMovieCtrl::OnVideoEnd() {
  if (videoType == ED) AdventurePostMatch::MarkEndingSeen();
  AsyncSceneLoader::LoadWithLoadingScreen(nextScene);
}

void StoryMovieCtrl::OnSkip() {
  player->SetPaused(true);
  DialogManager::ShowConfirmDialog("LK.SkipVideoTitle", "LK.SkipVideoMessage", "LK.Skip", "LK.No",
                                   IfHere(&StoryMovieCtrl::OnVideoEnd), IfHere([this] { player->SetPaused(false); }));
}

SCENE_NAMES(StoryMovieCtrl, videoFileName, nextScene, player, OPBGM2, skipButton)
