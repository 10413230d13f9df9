// The head-up display of a battle: portraits with meters, score and clock, the switcher, and the clam for the super.
#pragma once
#include "tools/pictures/battle.h"

struct SwitcherLook {
  Tone top, bottom, arrows;  // colours of the background and of the two arrows
  enum Rim { Pearls, Points, Petals, Spokes, Buoy, Cogs, Rivets, Scallops } rim = Pearls;
  Tone rimTone = "#fffdf4";
};
// The loaded bubble is drawn at (-11, -8), the spare one at (27, 20) with the scale 0.62. The right side mirrors it.
Drawing Switcher(const SwitcherLook& look, int pearls = 0);

Drawing NamePlate(double width, Clan clan);  // 36 high; its right end is pointed for squids and round for octopuses
const ClanColours& Colours(Clan clan);

enum class ClanBadgeState { Awake, Asleep, Inked };
// The clan's sign in a ring of pearls, 116 wide.
Drawing ClanBadge(Clan clan, ClanBadgeState state = ClanBadgeState::Awake);
