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
void DrawMeeting(Panel& panel);
void AddNumberedFootprints(Panel& panel, int feet, double from, double to, double size);
void AddFoamOnStairs(Panel& panel);
void DrawExplosion(Panel& panel);
void DrawPrize(Panel& panel, CharacterNameID winner, CharacterNameID loser, bool squids);
void DrawMissingPrize(Panel& panel, int feet);
Drawing PrizePedestal(bool squids);
void DrawPlan(Panel& panel);
void DrawWideStairs(Panel& panel);
