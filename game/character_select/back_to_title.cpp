#include "game/character_select/back_to_title.h"

#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/touch.h"
#include "game/progression/ways_on.h"

void BackToTitle::OnEnable() { node->Get<Button>()->click.Add(this, &BackToTitle::Leave); }
void BackToTitle::OnDisable() { node->Get<Button>()->click.Remove(this, &BackToTitle::Leave); }

void BackToTitle::OnFrame() {
  if (node->scale.x > 0 && (input->Pressed(Key::Escape) || input->Pressed(Key::Back))) node->Get<Button>()->Click();
}

void BackToTitle::Leave() { LoadScene(TitleScene()); }

SCENE_NAMES(BackToTitle)
