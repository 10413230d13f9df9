#include "game/progression/story_videos_button.h"

#include "engine/core/node.h"
#include "game/progression/adventure_post_match.h"

void StoryVideosButton::OnStart() {
  const bool all = AdventurePostMatch::EndingWasSeen();
  node->SetActive(all), openingVideoButton->SetActive(!all);
}

SCENE_NAMES(StoryVideosButton, openingVideoButton)
