// The head-up display of a battle: portraits with meters, score and clock, the switcher, and the clam for the super.
#pragma once
#include "tools/pictures/battle.h"

struct SwitcherLook {
  Tone top, bottom, arrows;  // colours of the background and of the two arrows
  enum Rim { Pearls, Points, Petals, Spokes, Buoy, Cogs, Rivets, Scallops } rim = Pearls;
  Tone rimTone = "#fffdf4";
};
// The switcher without its bubbles, mirrored by the game for the right side. The loaded bubble is shown at (-11, -8),
// the spare one at (27, 20), scaled by 0.62. The number of `pearls` on the rim shows the attack level.
Drawing Switcher(const SwitcherLook& look, int pearls = 0);

Drawing NamePlate(double width, Clan clan);  // 40 high; the right end is pointed for squids and sharks, else round
const ClanColours& Colours(Clan clan);

enum class ClanBadgeState { Awake, Asleep, Inked };
// The clan's sign in a mother-of-pearl ring, 116 wide.
Drawing ClanBadge(Clan clan, ClanBadgeState state = ClanBadgeState::Awake);
