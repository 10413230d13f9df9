#include "game/gallery/players.h"

#include <filesystem>
#include <set>

#include "engine/graphics/effects/particles.h"
#include "engine/resources/files.h"
#include "engine/ui/button.h"

// "sound/pop-3.ogg" is one of the family "sound/pop".
static std::string FamilyOf(const std::string& file) {
  std::string path = std::filesystem::path(file).replace_extension();
  size_t name = path.find_last_not_of("0123456789");
  return name != path.npos && name + 1 < path.size() && path[name] == '-' ? path.substr(0, name) : path;
}

static std::string Title(const std::string& path) {  // "sound/aim-tick" is "Aim tick"
  std::string title = std::filesystem::path(path).filename();
  std::replace(title.begin(), title.end(), '-', ' ');
  if (!title.empty()) title[0] = char(std::toupper(title[0]));
  return title;
}

void FileButtons::OnCreate() {
  std::set<std::string> families;
  for (auto& file : ContentFiles(folder))
    if (std::filesystem::path(file).parent_path() == folder && file.ends_with(ending)) families.insert(FamilyOf(file));
  for (auto& family : families) {
    Node* one = button->Copy(node);
    one->name = Title(family);
    one->InChildren<Label>()->text = Title(family);
    one->Get<Button>()->click.Add(this, [this, family] { chosen.Raise(family); });
  }
}

void EffectStage::Play(std::string path) {
  last = path;
  CancelAll();
  Repeat(&EffectStage::Again, 0, 2);
}

void EffectStage::Again() {
  constexpr int beforeCanvas = 10;
  std::string effect = std::filesystem::path(last).filename();
  name->text = Title(last);
  PlayEffect(effect, node->WorldPosition(), beforeCanvas);
}

void SoundStage::Choose(std::string path) {
  music->Stop();
  music->clip = Get<Clip>(path);
  music->loop = true;
  name->text = Title(path);
}

void SoundStage::PlayMusic(std::string path) {
  Choose(path);
  music->Play();
}

void SoundStage::PlayEffect(std::string path) {
  int& number = lastOfFamily[path];
  std::string next = path + "-" + std::to_string(++number);
  if (ContentFile(next + ".ogg").empty()) number = 1, next = path + "-1";
  effects->PlayOnce(Get<Clip>(ContentFile(next + ".ogg").empty() ? path : next));
}

void SoundStage::PauseOrGoOn() {
  if (!music->IsPlaying()) {
    if (music->clip) music->Play();
  } else if (music->IsPaused()) {
    music->Resume();
  } else {
    music->Pause();
  }
}

void SoundStage::JumpToLoopEnd() {
  if (!music->clip) return;
  double end = music->clip->Rules().loopEnd;
  music->SetPosition(std::max((end > 0 ? end : music->clip->Length()) - 3, 0.0));
}

static std::string Minutes(double seconds) {
  int whole = int(seconds), rest = whole % 60;
  return std::to_string(whole / 60) + (rest < 10 ? ":0" : ":") + std::to_string(rest);
}

void SoundStage::OnFrame() {
  bool plays = music->IsPlaying() && !music->IsPaused();
  playing->SetActive(plays), paused->SetActive(!plays);
  Clip* clip = music->clip.Get();
  if (!clip) return;
  auto share = [&](double seconds) { return float(seconds / std::max(clip->Length(), 0.01)); };
  auto mark = [&](Node& node, double seconds) { node.rect->anchorMin.x = node.rect->anchorMax.x = share(seconds); };
  double end = clip->Rules().loopEnd;
  mark(*loopStart, clip->Rules().loopStart), mark(*loopEnd, end > 0 ? end : clip->Length());
  progress->fill = share(music->Position());
  time->text = Minutes(music->Position()) + " / " + Minutes(clip->Length());
}

SCENE_NAMES(FileButtons, folder, ending, button, chosen)
SCENE_NAMES(EffectStage, name, Play)
SCENE_NAMES(SoundStage, music, effects, name, time, progress, loopStart, loopEnd, playing, paused, PlayMusic,
            PlayEffect, PauseOrGoOn, SetVolume, JumpToLoopEnd)
