#include "game/characters/character_bundle.h"

#include "engine/json/json_record.h"
#include "game/characters/character_bundle_file.h"
#include "game/foundation/char_name_id_converter.h"

namespace {

template <class Frame>
std::vector<Frame> ReadFrames(const std::vector<CharacterBundleFile::Frame>& from) {
  std::vector<Frame> frames;
  float start = 0;
  for (const auto& frame : from) {
    Frame& to = frames.emplace_back();
    to.sprite = Get<Picture>(frame.picture);
    to.duration = frame.seconds;
    to.timeFromStart = start;
    start += frame.seconds;
  }
  return frames;
}

void ReadAnimation(const CharacterBundleFile::Movement& from, CharacterNameID id, CharacterAnimationName state,
                   AnimationData& to) {
  to.path = NameOf(state);
  to.characterName = id;
  to.animationName = state;
  to.speed = from.speed;
  to.frameEndType = from.loops ? CharacterAnimationFrameEnd::LOOP : CharacterAnimationFrameEnd::NONE;
  to.bodyFrameData = ReadFrames<AnimationFrameData>(from.body);
  to.fxFrameData = ReadFrames<AnimationEffectFrameData>(from.effects);
  if (!to.fxFrameData.empty()) to.fxFrameData[0].baseFrameIndex = from.effectsFrom;
  to.holdLastFX = from.holdsLastEffect;
}

}  // namespace

std::string CharacterBundle::PathOf(CharacterNameID id) {
  std::string path = "characters/" + CharNameIDConverter::ToString(id);
  std::ranges::transform(path, path.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 'a' - 'A') : c; });
  return path;
}

std::unique_ptr<CharacterBundle> LoadAsset(const std::string& path, CharacterBundle*) {
  std::string file = ContentFile(path + ".json");
  auto id = std::ranges::find(CHARACTER_IDS, path,
                              [](const CharacterIdEntry& entry) { return CharacterBundle::PathOf(entry.id); });
  if (file.empty() || id == CHARACTER_IDS.end()) return nullptr;
  auto read = FromJson<CharacterBundleFile>(ReadFile(file).value_or(""));
  if (!read) throw std::runtime_error(file + " is empty");
  auto bundle = std::make_unique<CharacterBundle>();
  bundle->character = id->id;
  for (const auto& [state, movement] : read->movements) {
    auto name = ValueOf<CharacterAnimationName>(state);
    if (!name) throw std::runtime_error(file + " has an unknown movement, " + state);
    ReadAnimation(movement, id->id, *name, bundle->animations[state]);
  }
  ReadAnimation(read->atEase, id->id, CharacterAnimationName::IDLE, bundle->atEase);
  bundle->texts = std::move(read->texts);
  return bundle;
}

Picture* CharacterBundle::FindPicture(const std::string& name) const { return Picture::Find("Characters/" + name); }

const AnimationData* CharacterBundle::FindAnimation(const std::string& name) const {
  auto found = animations.find(name);
  return found == animations.end() ? nullptr : &found->second;
}

const std::string* CharacterBundle::FindText(const std::string& name) const {
  auto found = texts.find(name);
  return found == texts.end() ? nullptr : &found->second;
}
