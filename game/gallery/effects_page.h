// The gallery's page of effects: a button for each effect file, and a stage that plays the chosen effect.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/label.h"

// Makes a button for each file of a folder.
class FileButtons : public Component {
public:
  std::string folder;
  Ref<Template> button;
  Event<std::string> chosen;  // raised with the name of the pressed button's file, without extension

  void OnCreate() override;

  SCENE_COMPONENT(FileButtons, Component)
};

class EffectStage : public Component {
public:
  Ref<Label> name;

  void Play(std::string effect);

  void OnEnable() override { Repeat(&EffectStage::Replay, 0, 2); }  // plays the last effect every 2 s
  void OnDisable() override { CancelAll(); }

private:
  void Replay();

  std::string last = "Reward";

  SCENE_COMPONENT(EffectStage, Component)
};
