// Shows one film at a time on its node: a panel below content/Video that moves by a clip for its whole length, and
// brings its own sound, which is heard as loud as the music.
#pragma once
#include "engine/audio/audio_source.h"
#include "engine/graphics/animation/animation.h"
#include "engine/scene/template.h"

class VideoPlayer : public Component {
public:
  Ref<Template> clip;
  Event<> ended;

  void Play();  // from the start
  void Stop();
  void Hold(bool on);  // picture and sound stand still
  float Time() const { return film ? film->Time() : 0; }
  AudioSource* Sound() const { return film->node->Get<AudioSource>(); }

private:
  Ref<Animation> film;

  SCENE_COMPONENT(VideoPlayer, Component)
};
