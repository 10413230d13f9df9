#include "game/progression/story_panel_script.h"

#include "engine/scene/scene.h"
#include "game/foundation/game_audio.h"

void StoryPanelScript::OnStart() {
  GameAudio::SwitchMusic(storyFlowSound.Get(), 0, 0);
  Start(&StoryPanelScript::ShowStory);
}

// Squids can't wait: they see their page at once.
Routine StoryPanelScript::ShowStory() {
  co_await Seconds(1);
  const bool squids = keyForStory.value != "Tako_Start";
  Node* page = (squids ? ikaStart : takoStart).Get();
  for (Node* panel : page->Children()) panel->SetActive(squids);
  page->SetActive(true);
  if (squids) co_return;
  co_await Seconds(0.5f);
  for (Node* panel : page->Children()) {
    panel->SetActive(true);
    co_await Seconds(2.5f);
  }
}

void StoryPanelScript::nextButton() {
  GameAudio::PlayButtonSound();
  LoadScene("Scene_LoadLevels");
}

SCENE_NAMES(StoryPanelScript, ikaStart, takoStart, storyFlowSound, nextButton)
