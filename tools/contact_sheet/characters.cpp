#include "tools/characters/bundles.h"
#include "tools/characters/effects.h"
#include "tools/characters/rig.h"
#include "tools/contact_sheet/sheets.h"
#include "tools/pictures/battle.h"

namespace {

std::string NameWithoutClan(const Fighter& fighter) {
  const std::string name = NameOf(fighter.id);
  return name.substr(name.find('_') + 1);
}

Clan ClanOf(const Fighter& fighter) {
  constexpr Clan clans[] = {Clan::Squid, Clan::Octopus, Clan::Mermaid, Clan::Shark};
  return clans[size_t(fighter.body)];
}

// All fighters on their bases, in their own stance.
Image CharactersSheet(const std::vector<std::string>&) {
  constexpr int columns = 9;
  constexpr double width = 200, height = 216;
  const auto& cast = Cast();
  double rows = double((cast.size() + columns - 1) / columns);
  Drawing sheet = Rect(0, 0, columns * width, rows * height, 0, VerticalGradient({"#4fb6d8", "#3a4aa8"}));
  for (size_t i = 0; i < cast.size(); i++) {
    const Fighter& f = cast[i];
    double x = width * (double(i % columns) + 0.5), y = height * double(i / columns + 1) - 34;
    sheet += Base(ClanOf(f)).At(x, y, 0, 0.9) + Draw(f, PoseOf(f)).At(x, y + 2, 0, 0.56) +
             Text(x, y + 28, NameWithoutClan(f), {.size = 14});
  }
  return Render(sheet, {0, 0, columns * width, rows * height});
}

// Shows whether fighters can be told apart: each one as a silhouette and in colour, both about 64 pixels high, and
// below that as large as in a battle.
Image ShapeSheet(const std::vector<std::string>&) {
  constexpr int columns = 11;
  constexpr double cell = 200, small = 0.28;
  const auto& cast = Cast();
  double rows = double((cast.size() + columns - 1) / columns), height = cell * 1.5;
  Frame all{0, 0, columns * cell, rows * height};
  Drawing sheet = Rect(0, 0, all.width, all.height, 0, "#8fa6dc");
  for (size_t i = 0; i < cast.size(); i++) {
    double x = cell * (double(i % columns) + 0.5), y = height * double(i / columns + 1);
    Drawing figure = Draw(cast[i], PoseOf(cast[i]));
    sheet += figure.Silhouette(ink).At(x - 50, y - 10, 0, small) + figure.At(x + 50, y - 10, 0, small);
    Fighter fighter = WithFreeHand(cast[i]);
    double middle = y - height + 100, size = 0.76 * fighter.battleSize;
    sheet += Whirlpool().At(x, middle) + Base(ClanOf(fighter)).At(x, middle + 68) +
             Draw(fighter, PoseOf(fighter)).At(x, middle + 70, 0, size);
  }
  return Render(sheet, all);
}

const Fighter& FighterNamed(const std::string& sheet, const std::vector<std::string>& words) {
  auto id = words.empty() ? std::nullopt : ValueOf<CharacterNameID>(words[0]);
  if (!id) throw std::runtime_error("contact_sheet " + sheet + " ID FILE.png, where ID is one such as IKA_COWBOY");
  return FighterOf(*id);
}

// All frames of one fighter, with a row for each animation.
Image MovementSheet(const std::vector<std::string>& words) {
  Fighter fighter = WithFreeHand(FighterNamed("poses", words));
  constexpr double width = 124, height = 150, title = 190;
  std::vector<Movement> movements = MovementsOf(fighter);
  Drawing sheet;
  size_t columns = 0;
  for (size_t row = 0; row < movements.size(); row++) {
    const Movement& m = movements[row];
    double y = height * double(row + 1) - 22;
    sheet += Text(title - 10, y - 40, m.state, {.size = 14, .anchor = "end"});
    std::vector<Pose> frames = FramesOf(m, fighter);
    columns = std::max(columns, frames.size());
    double now = 0, effectStart = 0;
    for (size_t i = 0; i < frames.size(); now += m.frames[i++]) {
      double x = title + width * (double(i) + 0.5);
      sheet += Draw(fighter, frames[i]).At(x, y, 0, 0.36);
      char seconds[16];
      snprintf(seconds, sizeof seconds, "%.2f", m.frames[i]);
      sheet += Text(x, y + 16, seconds, {.size = 11});
      if (m.effect.empty() || int(i) < m.effectFrom) continue;
      if (int(i) == m.effectFrom) effectStart = now;
      const FighterEffect& effect = FighterEffectCalled(m.effect);
      int frame = int((now - effectStart + 0.001) / effect.seconds);
      if (frame < effect.frames * effect.times) sheet += effect.draw(frame % effect.frames).At(x, y, 0, 0.36);
    }
  }
  Frame all{0, 0, title + width * double(columns), height * double(movements.size())};
  return Render(Rect(0, 0, all.width, all.height, 0, VerticalGradient({"#3ec3d6", "#2a74c4", "#3a2f96"})) + sheet, all);
}

}  // namespace

void AddCharacterSheets(std::map<std::string, Sheet>& sheets) {
  sheets["characters"] = CharactersSheet;
  sheets["shapes"] = ShapeSheet;
  sheets["poses"] = MovementSheet;
  sheets["portraits"] = [](const std::vector<std::string>& words) {
    return GroupSheet(PortraitPictures(FighterNamed("portraits", words)), 300);
  };
  sheets["profile"] = [](const std::vector<std::string>& words) {
    return GroupSheet(ProfilePictures(FighterNamed("profile", words)), 220);
  };
}
