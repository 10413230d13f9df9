// Each plays its matches and prints what came of them; `balance --help` says what it means.
#pragma once
#include "tools/balance/options.h"

void MeasureDuels(const Options& options);
void MeasureRings(const Options& options);
void MeasureStages(const Options& options);
void MeasureOnline(const Options& options);
void MeasurePractice(const Options& options);
void MeasureLooks(const Options& options);
void MeasureEnhancers(const Options& options);
