#include "game/gallery/effects_page.h"

#include <filesystem>

#include "engine/graphics/effects/particles.h"
#include "engine/resources/files.h"
#include "engine/ui/button.h"

void FileButtons::OnCreate() {
  for (auto& file : ContentFiles(folder)) {
    std::string name = std::filesystem::path(file).stem();
    Node* one = button->Copy(node);
    one->name = name;
    one->InChildren<Label>()->text = name;
    one->Get<Button>()->click.Add(this, [this, name] { chosen.Raise(name); });
  }
}

void EffectStage::Play(std::string effect) {
  last = effect;
  CancelAll();
  Repeat(&EffectStage::Replay, 0, 2);
}

void EffectStage::Replay() {
  constexpr int beforeCanvas = 10;
  name->text = last;
  PlayEffect(last, node->WorldPosition(), beforeCanvas);
}

SCENE_NAMES(FileButtons, folder, button, chosen)
SCENE_NAMES(EffectStage, name, Play)
