// The default country of a player who hasn't chosen one.
#pragma once
#include "server/protocol/flag.h"

Flag DefaultCountry();  // from the system's region, else from the language
