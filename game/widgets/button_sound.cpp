#include "game/widgets/button_sound.h"

#include "engine/ui/button.h"
#include "game/foundation/game_audio.h"

void ButtonSound::OnStart() {
  if (auto button = node->Get<Button>()) button->click.Add(button, [] { GameAudio::PlayButtonSound(); });
  Destroy(this);
}

void ToggleButtonSound::OnEnable() { Listen(node->Get<Toggle>()->changed, &ToggleButtonSound::OnChanged); }

void ToggleButtonSound::OnChanged(bool on) {
  if (canPlaySFX && (on ? playWhenOn : playWhenOff)) GameAudio::PlayButtonSound();
}

SCENE_NAMES(ButtonSound)
SCENE_NAMES(ToggleButtonSound, playWhenOn, playWhenOff)
