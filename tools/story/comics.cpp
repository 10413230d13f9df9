#include "tools/story/comics.h"

#include "tools/pictures/battle.h"
#include "tools/pictures/effects.h"
#include "tools/story/film.h"
#include "tools/story/props.h"
#include "tools/story/story.h"

void DrawMeeting(Panel& p) {
  p.SetBackground(Farmland(), {640, 430, 0.52})
      .AddFighter(CharacterNameID::IKA_COWBOY, 132, 236, 0.86, {.eyes = Eye::Angry});
  p.AddFighter(CharacterNameID::TAKO_HIPPIE, 440, 236, -0.9);
}

void AddNumberedFootprints(Panel& p, int feet, double from, double to, double size) {
  for (int i = 0; i < feet; i++) p.Add(from + (to - from) * i / (feet - 1), i % 2 ? 244 : 228, Footprint(i + 1), size);
}

void AddFoamOnStairs(Panel& p) {
  constexpr double prints[][2] = {{290, 246}, {314, 228}, {334, 208}, {330, 188}, {302, 172},
                                  {274, 160}, {252, 148}, {256, 136}, {268, 128}};
  double size = 1;
  for (auto [x, y] : prints) p.Add(x, y, Ellipse(0, 0, 9, 5, white), size), size -= 0.068;
}

void DrawExplosion(Panel& p) {
  p.SetBackground(Stairs({.king = true}), {640, 196, 0.78}).Tint("#150c4a", 0.34);
  p.Add(342, 134, Burst(88, "#ffe34d", 12, 4) + Burst(58, white, 10, 2) + Burst(32, "#ff8a5c", 9, 6));
  constexpr double bubbles[][3] = {{470, 60, 18},  {520, 116, 12}, {252, 40, 11},
                                   {452, 176, 13}, {420, 30, 7},   {548, 52, 8}};
  for (auto [x, y, r] : bubbles)
    p.Add(x, y, Circle(0, 0, r, "#c9fbff").Faded(0.35) + Circle(0, 0, r, "none", "#e8ffff", 3.4));
  constexpr double soaps[][3] = {{300, 26, -30}, {436, 96, 24}, {500, 196, 40}, {398, 214, -28}};
  for (auto [x, y, turn] : soaps) p.Add(x, y, Soap(), 0.46, turn);
}

Drawing PrizePedestal(bool squids) { return Base(squids ? Clan::Squid : Clan::Octopus).Scaled(0.8, 0.8); }

void DrawPrize(Panel& p, CharacterNameID winner, CharacterNameID loser, bool squids) {
  p.SetBackground(Stadium(), {}, true)
      .Tint(night, 0.16)
      .Add(290, 110, Beams(150, "#fff6a8"))
      .Add(290, 212, PrizePedestal(squids));
  p.Add(290, 146, GoldenRing(48, true));
  p.AddFighter(winner, 118, 236, 0.8, {.state = "WIN"}).AddFighter(loser, 462, 230, -0.84, {.state = "LOSE"});
}

void DrawMissingPrize(Panel& p, int feet) {
  p.SetBackground(Stadium(), {560, 430, 0.62}).Tint(night, 0.2);
  for (int i = 0; i < feet; i++) p.Add(262 + 300. * i / (feet - 1), i % 2 ? 260 : 244, Footprint(), 0.8, i % 3 * 6);
}

void DrawPlan(Panel& p) { p.Tint("#1f2468", 1).Add(196, 140, Plan(), 1.24, -2); }

void DrawWideStairs(Panel& p) { p.SetBackground(Stairs({.broad = 2.7}), {650, 560, 1}).Tint("#2a1a6e", 0.22); }

std::vector<PictureGroup> StoryPictures() {
  constexpr double frame = 20;
  std::vector<PictureGroup> groups;
  for (auto comics : {SquidComics, OctopusComics})
    for (const ComicPanel& panel : comics()) {
      const std::string name = panel.name, page = "story/" + name.substr(0, name.rfind('_'));
      if (groups.empty() || groups.back().name != page) groups.push_back({.name = page, .pixelsPerUnit = 1.5});
      const double width = panel.width - frame, height = panel.height - frame;
      groups.back().pictures.push_back({"Story/" + name, {0, 0, width, height}, [=] {
                                          Panel drawn(width, height);
                                          panel.draw(drawn);
                                          return drawn.drawing;
                                        }});
    }
  groups.push_back(FilmPictures());
  groups.push_back(StairsPictures());
  return groups;
}
