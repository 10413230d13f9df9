#include "engine/graphics/effects/particle_effect.h"

#include <sstream>
#include <stdexcept>

#include "engine/core/random.h"
#include "engine/resources/lines.h"

float Range::Pick() const { return from == to ? from : Random(from, to); }

Curve::Curve(const std::string& keys) {
  auto track = AnimationClip::Track::Read("it", keys);
  if (track.kind != AnimationClip::Kind::Number) throw std::runtime_error("expected numbers over time");
  for (size_t i = 0; i <= steps; i++) values[i] = track.NumbersAt(float(i) / steps)[0];
}

namespace {
using Emitter = ParticleEffect::Emitter;

template <class T> T Take(std::istringstream& words) {
  T value{};
  if (!(words >> value)) throw std::runtime_error("expected a number");
  return value;
}

void Read(std::istringstream& words, float& value) { value = Take<float>(words); }
void Read(std::istringstream& words, int& value) { value = Take<int>(words); }
void Read(std::istringstream& words, Vec2& value) { value.x = Take<float>(words), value.y = Take<float>(words); }
void Read(std::istringstream&, bool& value) { value = true; }

// Reads one or two numbers. Any other word after the first number belongs to the next setting.
void Read(std::istringstream& words, Range& value) {
  value.from = value.to = Take<float>(words);
  auto here = words.tellg();
  if (float to; here != -1 && words >> to) value.to = to;
  else if (here != -1) words.clear(), words.seekg(here);
}

void Read(std::istringstream& words, Curve& value) {  // a curve takes the rest of the line
  std::string keys;
  std::getline(words, keys);
  value = Curve(keys);
}

// Reads words for as long as they contain `mark`. The first one without it begins the next setting.
template <class Take> void ReadWords(std::istringstream& words, char mark, Take take) {
  auto here = words.tellg();
  int count = 0;
  for (std::string word; words >> word && word.find(mark) != word.npos; here = words.tellg()) take(word), count++;
  if (here != -1) words.clear(), words.seekg(here);
  if (count == 0) throw std::runtime_error(std::string("expected words with a \"") + mark + "\"");
}

void Read(std::istringstream& words, std::vector<Ref<Picture>>& value) {
  ReadWords(words, '/', [&](const std::string& name) { value.push_back(Get<Picture>(name)); });
}

void Read(std::istringstream& words, std::vector<Color>& value) {
  value.clear();
  ReadWords(words, '#', [&](const std::string& text) {
    if (!ParseText(text, value.emplace_back())) throw std::runtime_error("\"" + text + "\" is no colour");
  });
}

using Set = void (*)(std::istringstream& words, Emitter& emitter);
template <auto Field> void SetField(std::istringstream& words, Emitter& emitter) { Read(words, emitter.*Field); }

const std::map<std::string, Set, std::less<>>& Settings() {
  static const std::map<std::string, Set, std::less<>> all{
      {"picture", SetField<&Emitter::pictures>}, {"color", SetField<&Emitter::colors>},
      {"start", SetField<&Emitter::start>},      {"rate", SetField<&Emitter::rate>},
      {"count", SetField<&Emitter::count>},      {"life", SetField<&Emitter::life>},
      {"speed", SetField<&Emitter::speed>},      {"way", SetField<&Emitter::way>},
      {"away", SetField<&Emitter::away>},        {"size", SetField<&Emitter::size>},
      {"turn", SetField<&Emitter::turn>},        {"spin", SetField<&Emitter::spin>},
      {"flutter", SetField<&Emitter::flutter>},  {"area", SetField<&Emitter::area>},
      {"gravity", SetField<&Emitter::gravity>},  {"drag", SetField<&Emitter::drag>},
      {"swirl", SetField<&Emitter::swirl>},      {"grow", SetField<&Emitter::grow>},
      {"fade", SetField<&Emitter::fade>},        {"along", SetField<&Emitter::along>},
      {"follow", SetField<&Emitter::follow>},    {"glow", SetField<&Emitter::glow>}};
  return all;
}

void ReadLine(ParticleEffect& effect, const std::string& line) {
  std::istringstream words(line);
  for (std::string word; words >> word;) {
    if (word == "emitter") {
      effect.emitters.emplace_back();
    } else if (word == "length") {
      Read(words, effect.length);
    } else if (word == "loop") {
      effect.loops = true;
    } else if (word == "at") {
      AnimationClip::Call call{Take<float>(words), ""};
      char colon = 0;
      if (!(words >> colon >> call.method) || colon != ':') throw std::runtime_error("expected \"at TIME: METHOD\"");
      words >> call.number;
      effect.calls.push_back(call);
    } else {
      auto found = Settings().find(word);
      if (found == Settings().end()) throw std::runtime_error("emitters know no \"" + word + "\"");
      if (effect.emitters.empty()) throw std::runtime_error("\"" + word + "\" must stand below an \"emitter\"");
      found->second(words, effect.emitters.back());
    }
  }
}
}  // namespace

std::unique_ptr<ParticleEffect> ParticleEffect::Read(const std::string& text, const std::string& file) {
  auto effect = std::make_unique<ParticleEffect>();
  ReadLines(text, file, [&](const std::string& line) { ReadLine(*effect, line); });
  for (const Emitter& emitter : effect->emitters) {
    if (emitter.pictures.empty()) throw std::runtime_error(file + ": an emitter has no picture");
    if (emitter.rate > 0 && effect->length <= 0) throw std::runtime_error(file + ": a rate needs a length");
  }
  if (effect->length <= 0)
    for (const Emitter& emitter : effect->emitters)
      effect->length = std::max(effect->length, emitter.start + emitter.life.to);
  return effect;
}

std::unique_ptr<ParticleEffect> LoadAsset(const std::string& path, ParticleEffect*) {
  std::string file = ContentFile("effects/" + path + ".txt");
  return file.empty() ? nullptr : ParticleEffect::Read(ReadFile(file).value_or(""), file);
}
