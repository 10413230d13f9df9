#include "game/characters/char_audio_controller.h"

#include <sstream>

#include "engine/core/random.h"
#include "game/characters/char_name_id_converter.h"
#include "game/characters/character_bundle.h"

using Move = CharacterAnimationName;

// A charge opens an attack with a new roll; what follows keeps to it.
bool CharAudioController::Voices(Move name, bool inkingSequence) {
  auto roll = [&] { attackSequence = Chance(audioChance_attack) ? AudioCheck::PASSED : AudioCheck::FAILED; };
  switch (name) {
    case Move::ATTACK_CHARGE_LEAD: roll(); break;
    case Move::ATTACK:
      if (inkingSequence) attackSequence = AudioCheck::PASSED;
      [[fallthrough]];
    case Move::ATTACK_CHARGE:
    case Move::POST_ATTACK:
      if (attackSequence == AudioCheck::UNTESTED) roll();
      break;
    case Move::RECEIVE_DAMAGE_LOSE: return false;
    default: return true;
  }
  const bool passed = attackSequence == AudioCheck::PASSED;
  if (name == Move::POST_ATTACK) attackSequence = AudioCheck::UNTESTED;
  return passed;
}

static std::vector<std::string> LinesFor(const CharacterBundle& bundle, Move name) {
  auto text = bundle.FindText(CharNameIDConverter::ToString(bundle.character) + "_" +
                              AnimConverter::ToString(int(name)) + "_Audio_Bundle.g");
  std::vector<std::string> lines;
  std::istringstream all(text ? *text : "");
  for (std::string line; std::getline(all, line);)
    if (!line.empty()) lines.push_back(line);
  return lines;
}

void CharAudioController::Play(const CharacterBundle& bundle, Move audioName, bool inkingSequence) {
  if (!Voices(audioName, inkingSequence)) return;
  auto lines = LinesFor(bundle, audioName);
  if (lines.empty()) return;
  auto source = node->GetOrAdd<AudioSource>();
  const bool charging = lastAnimPlayed == Move::ATTACK_CHARGE_LEAD || lastAnimPlayed == Move::ATTACK_CHARGE;
  if (!inkingSequence && currentSound && (charging || audioName == Move::RECEIVE_DAMAGE)) source->Stop(0.17f);
  lastAnimPlayed = audioName;
  source->clip = Get<Clip>(lines[size_t(Random(0, int(lines.size())))]);
  source->volume = 0.5f;
  if (source->clip) currentSound = source->Play();
}

SCENE_NAMES(CharAudioController)
