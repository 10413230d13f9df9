// Matches between two of equal skill. All tell how much the left one has won: 1, a half after a draw, or 0.
// `turn` chooses how well both play, and whether they are people or computers, where the options leave it open.
#pragma once
#include "game/battle_model/model/headless_match.h"
#include "tools/balance/options.h"

double Duel(Model::Headless_Match& match, const Model::MatchSetup& setup, const Model::MVC_Bot2_Settings& skill);
double Duel(Model::Headless_Match& match, const Model::MatchSetup& setup, const Options& options, size_t turn);

// Many: each stands on each side in turn.
double Duels(Model::Headless_Match& match, const Model::SideSetup& left, const Model::SideSetup& right,
             const Options& options, size_t job);
