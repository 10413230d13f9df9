#include "tools/match_runner/options.h"

#include <charconv>
#include <iostream>

static constexpr auto HELP = R"(Plays battles between bots and prints the results.

  --classic            play the classic battle
  --online             use the rules of online matches: both sides have a battle enhancer
  --matches N          number of matches (100)
  --seed S             random seed of the first match; each further match adds 1 (1)
  --left FIGHTER       IKA_ARTIST, or IKA_ARTIST:3,2,4 to change attack, defence and speed (IKA_ARTIST)
  --right FIGHTER      the fighter on the right, in the same form (TAKO_HERO)
  --levels A,B         skill of the left and the right bot, 0 to 12 (5,5)
  --stage N            the right side is the opponent of adventure stage N, 1 to 12: its rings, attributes and skill
  --record FILE        record the last match in this file
  --replay FILE        replay a recorded match and check that it ends in the same way. With --record, let bots play a
                       new match with the same setup instead, and record it; both may name the same file
)";

static bool ReadNumbers(std::string_view text, std::initializer_list<int*> numbers) {
  size_t left = numbers.size();
  for (int* number : numbers) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), *number);
    if (error != std::errc()) return false;
    text.remove_prefix(static_cast<size_t>(end - text.data()));
    if (--left > 0) {
      if (text.empty() || text[0] != ',') return false;
      text.remove_prefix(1);
    }
  }
  return text.empty();
}

static bool ReadFighter(const std::string& text, Fighter& fighter) {
  const size_t colon = text.find(':');
  for (auto& entry : CHARACTER_IDS) {
    if (entry.name != text.substr(0, colon)) continue;
    fighter.character = entry.id;
    return colon == std::string::npos ||
           ReadNumbers(std::string_view(text).substr(colon + 1), {&fighter.attack, &fighter.defence, &fighter.speed});
  }
  return false;
}

static bool ReadOption(const std::string& name, const std::string& value, Options& options) {
  if (name == "--matches") return ReadNumbers(value, {&options.matches}) && options.matches > 0;
  if (name == "--seed") return ReadNumbers(value, {&options.seed});
  if (name == "--left") return ReadFighter(value, options.left);
  if (name == "--right") return ReadFighter(value, options.right);
  if (name == "--levels") return ReadNumbers(value, {&options.leftLevel, &options.rightLevel});
  if (name == "--stage") return ReadNumbers(value, {&options.stage}) && options.stage >= 1 && options.stage <= 12;
  if (name == "--record") return options.record = value, !value.empty();
  if (name == "--replay") return options.replay = value, !value.empty();
  return false;
}

std::optional<Options> ReadOptions(int count, char** words) {
  Options options;
  for (int i = 1; i < count; i += 2) {
    const std::string name = words[i], value = i + 1 < count ? words[i + 1] : "";
    if (name == "--help") {
      std::cout << HELP;
      std::exit(0);
    }
    if (name == "--classic" || name == "--online") {
      (name == "--classic" ? options.classic : options.online) = true;
      --i;
      continue;
    }
    if (!ReadOption(name, value, options)) {
      std::cerr << "Can't read \"" << name << (value.empty() ? "" : " ") << value << "\". See --help.\n";
      return std::nullopt;
    }
  }
  return options;
}
