// The comic pages of the adventure, panel by panel, and what both clans' pages share: they see the same things.
#pragma once
#include "tools/story/panel.h"

struct ComicPanel {
  const char* name;  // "Ika_P1_2": page and place on it
  void (*draw)(Panel&);
  double width = 600, height = 300;  // with its frame
};
std::vector<ComicPanel> SquidComics();
std::vector<ComicPanel> OctopusComics();

inline constexpr Tone night = "#1f1258";
void TheyMeet(Panel& panel);
void Counted(Panel& panel, int feet, double from, double to, double size);  // foam prints on the street, with numbers
void FoamOnStairs(Panel& panel);
void Bang(Panel& panel);
void Prize(Panel& panel, CharacterNameID winner, CharacterNameID loser, bool squids);
void PrizeGone(Panel& panel, int feet);
Drawing StandOf(bool squids);  // for the prize
void ReadingThePlan(Panel& panel);
void StepsToRestOn(Panel& panel);
