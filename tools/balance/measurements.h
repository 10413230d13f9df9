// Each function plays matches and prints the results. `balance --help` explains them.
#pragma once
#include "tools/balance/options.h"

void MeasureDuels(const Options& options);
void MeasureRings(const Options& options);
void MeasureStages(const Options& options);
void MeasureOnline(const Options& options);
void MeasurePractice(const Options& options);
void MeasureLooks(const Options& options);
void MeasureEnhancers(const Options& options);
