// The panels of the adventure's comic pages, and parts that the pages of both clans share.
#pragma once
#include "tools/story/panel.h"

struct ComicPanel {
  const char* name;  // page and panel, such as "Ika_P1_2"
  void (*draw)(Panel&);
  double width = 600, height = 300;  // size including the frame
};
std::vector<ComicPanel> SquidComics();
std::vector<ComicPanel> OctopusComics();

inline constexpr Tone night = "#1f1258";
void TheyMeet(Panel& panel);
// Adds numbered footprints of foam to the street.
void Counted(Panel& panel, int feet, double from, double to, double size);
void FoamOnStairs(Panel& panel);
void Bang(Panel& panel);
void Prize(Panel& panel, CharacterNameID winner, CharacterNameID loser, bool squids);
void PrizeGone(Panel& panel, int feet);
Drawing StandOf(bool squids);  // the pedestal of the prize
void ReadingThePlan(Panel& panel);
void StepsToRestOn(Panel& panel);
