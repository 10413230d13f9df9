// Plays a match between two players of equal skill. Returns the left one's result: 1 won, 0.5 drawn, 0 lost. `turn` is
// the number of the match: it selects their skill, and whether people are simulated or bots play, unless the options
// allow only one of these.
#pragma once
#include "game/battle_model/model/headless_match.h"
#include "tools/balance/options.h"

double PlayDuel(Model::Headless_Match& match, const Model::MatchSetup& setup, const Model::MVC_Bot2_Settings& skill);
double PlayDuel(Model::Headless_Match& match, const Model::MatchSetup& setup, const Options& options, size_t turn);

// The average result of many matches. The players swap sides after each match.
double PlayDuels(Model::Headless_Match& match, const Model::SideSetup& left, const Model::SideSetup& right,
                 const Options& options, size_t job);
