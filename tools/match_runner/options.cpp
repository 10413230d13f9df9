#include "tools/match_runner/options.h"

#include <charconv>
#include <iostream>

static constexpr auto HELP = R"(Plays battles computer against computer, and tells how they went.

  --classic            the classic battle, whose shots fly round the rings
  --online             by the rules of online matches: both sides bring a battle enhancer
  --matches N          how many (100)
  --seed S             the first match's random numbers; the next match takes the next seed (1)
  --left CHARACTER     IKA_ARTIST, or IKA_ARTIST:3,2,4 with other levels of attack, defence and speed than its own
  --right CHARACTER    likewise (TAKO_HERO)
  --levels A,B         how well they play, 0 to 12 (5,5)
  --stage N            the right side is the opponent of adventure stage N, 1 to 12: its rings, strength and level, no clock
  --record FILE        writes the last match down
  --replay FILE        plays a match that was written down and checks that it is the same; with --record, which may
                       name the same file, the same two fight anew by the rules as they are now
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
    if (name == "--help") return std::cout << HELP, std::nullopt;
    if (name == "--classic" || name == "--online") {
      (name == "--classic" ? options.classic : options.online) = true;
      --i;
      continue;
    }
    if (!ReadOption(name, value, options)) {
      std::cerr << "Can't read \"" << name << (value.empty() ? "" : " ") << value
                << "\". --help tells what there is.\n";
      return std::nullopt;
    }
  }
  return options;
}
