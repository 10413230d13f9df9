#include "game/progression/story_films_door.h"

#include "engine/core/node.h"
#include "game/progression/adventure_post_match.h"

void StoryFilmsDoor::OnStart() {
  const bool all = AdventurePostMatch::EndingWasSeen();
  node->SetActive(all), beginning->SetActive(!all);
}

SCENE_NAMES(StoryFilmsDoor, beginning)
