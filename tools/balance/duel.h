// Plays matches between two players of equal skill, to compare their fighters, rings or bonuses.
#pragma once
#include "game/battle_model/model/headless_match.h"
#include "tools/balance/options.h"

// Both functions play one match and return the result of the player on the left: 1 won, 0.5 drawn, 0 lost. The first
// lets two bots play. In the second, two simulated people play if `turn` is odd, and two bots if it is even, unless the
// options allow only one of these. As `turn` increases, the skill goes through all levels.
double PlayDuel(Model::Headless_Match& match, const Model::MatchSetup& setup, const Model::MVC_Bot2_Settings& skill);
double PlayDuel(Model::Headless_Match& match, const Model::MatchSetup& setup, const Options& options, size_t turn);

// The average result of many matches. The players swap sides after each match.
double PlayDuels(Model::Headless_Match& match, const Model::SideSetup& left, const Model::SideSetup& right,
                 const Options& options, size_t job);
