#include "game/ring_battle/rules/ring_recording.h"

#include <bit>
#include <sstream>

#include "engine/json/json_record.h"
#include "game/battle_model/model/running_sum.h"
#include "game/ring_battle/rules/ring_match.h"

namespace Model {

static constexpr int STEPS_BETWEEN_SUMS = 50;
static constexpr auto HEADING = "classic battle recording 1";

void RingRecorder::OnRequest(const RingMatch& match, Player who, const RingIntent& intent) {
  recording.entries.push_back({match.Steps(), who, intent});
}

void RingRecorder::AfterStep(const RingMatch& match) {
  if (match.Steps() % STEPS_BETWEEN_SUMS == 0) recording.sums.push_back({match.Steps(), Checksum(match)});
}

std::string RingRecording::Replay() const {
  RingEvents events;
  RingMatch match(setup, events);
  match.Begin();
  auto entry = entries.begin();
  for (const Sum& expected : sums) {
    while (match.Steps() < expected.step) {
      for (; entry != entries.end() && entry->step <= match.Steps(); ++entry) match.Request(entry->who, entry->intent);
      match.Step();
    }
    if (Checksum(match) != expected.sum) return "the replay differs before step " + std::to_string(expected.step);
  }
  return {};
}

uint64_t Checksum(const RingMatch& match) {
  RunningSum add;
  add(match.Phase());
  add(match.Result());
  add(match.Clock());
  for (Player who : {Player::One, Player::Two}) {
    const RingSide& side = match.Side(who);
    for (int ring = 0; ring < 3; ++ring) {
      for (const RingBubble& bubble : side.Ring(ring)) {
        add(bubble.kind);
        add(bubble.angle);
      }
    }
    add(side.queue.loaded);
    add(side.queue.next);
    add(side.reloadLeft);
    add(side.stunLeft);
    add(side.score);
  }
  for (const auto& shot : match.Shots()) {
    add(shot->number);
    add(shot->lane);
    add(shot->age);
  }
  return add.sum;
}

// Text format: a heading, the set-up as one line of JSON, then one line for each entry and checksum

std::string RingRecording::ToText() const {
  std::ostringstream text;
  text << HEADING << '\n' << ToJson(setup) << '\n';
  for (const Entry& e : entries) {
    text << e.step << (e.who == Player::One ? " one " : " two ") << int(e.intent.kind) << ' ' << e.intent.value << ' '
         << int(e.intent.bubble) << '\n';
  }
  for (const Sum& sum : sums) text << sum.step << " sum " << sum.sum << '\n';
  return text.str();
}

RingRecording RingRecording::FromText(const std::string& text) {
  std::istringstream in(text);
  std::string line;
  if (!std::getline(in, line) || line != HEADING) throw std::runtime_error("not a recording of a classic battle");
  RingRecording recording;
  std::getline(in, line);
  recording.setup = FromJson<RingSetup>(line).value_or(RingSetup());
  while (std::getline(in, line)) {
    if (line.empty()) continue;
    std::istringstream words(line);
    int step = 0, kind = 0, value = 0, bubble = 0;
    std::string word;
    words >> step >> word;
    if (word == "sum") {
      Sum& sum = recording.sums.emplace_back(Sum{step, 0});
      words >> sum.sum;
    } else {
      words >> kind >> value >> bubble;
      recording.entries.push_back(
          {step, word == "one" ? Player::One : Player::Two, {RingIntent::Kind{kind}, value, BubbleTypes{bubble}}});
    }
    if (!words) throw std::runtime_error("invalid line in a recording: " + line);
  }
  return recording;
}

}  // namespace Model
