// The gallery's pages of effects and sounds: a button for each file there is, and a place where it is played.
#pragma once
#include "engine/audio/audio_source.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

// Makes a button for each file of a folder. Those that differ only by a number at the end share one.
class FileButtons : public Component {
public:
  std::string folder, ending;
  Ref<Template> button;
  Event<std::string> chosen;  // with its path, without number and ending

  void OnCreate() override;

  SCENE_COMPONENT(FileButtons, Component)
};

class EffectStage : public Component {
public:
  Ref<Label> name;

  void Play(std::string path);

  void OnEnable() override { Repeat(&EffectStage::Again, 0, 2); }  // so that there is always something to see
  void OnDisable() override { CancelAll(); }

private:
  void Again();

  std::string last = "effects/Reward";

  SCENE_COMPONENT(EffectStage, Component)
};

class SoundStage : public Component {
public:
  Ref<AudioSource> music, effects;
  Ref<Label> name, time;
  Ref<Image> progress;
  Ref<Node> loopStart, loopEnd;  // marks on the bar
  Ref<Node> playing, paused;     // each shown only then

  void Choose(std::string path);
  void PlayMusic(std::string path);
  void PlayEffect(std::string path);  // the next of its family each time
  void PauseOrGoOn();
  void SetVolume(float volume) { music->volume = volume; }
  void JumpToLoopEnd();  // a moment before, to hear how the music goes round

  void OnCreate() override { Choose("sound/music/menu"); }
  void OnFrame() override;

private:
  std::map<std::string, int> lastOfFamily;

  SCENE_COMPONENT(SoundStage, Component)
};
