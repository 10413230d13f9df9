// Where a player lives who hasn't said it yet.
#pragma once
#include "server/protocol/flag.h"

Flag CountryHere();  // by the system's region, else by the language
