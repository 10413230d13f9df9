#include "game/progression/story_films_door.h"

#include "game/progression/adventure_post_match.h"

void StoryFilmsDoor::OnStart() { node->SetActive(AdventurePostMatch::EndingWasSeen()); }

SCENE_NAMES(StoryFilmsDoor)
