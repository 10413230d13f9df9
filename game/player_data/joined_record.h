// Where the player has gone on at two devices, one record is made of both: what was done at either counts. Records are
// told by path here: {"items/pearls": 5, "stats/biggest_Combo": 3}.
#pragma once
#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>

// Money, things by the piece, the time of a membership: what can be paid and given. All else is reached, or chosen.
bool IsCounted(const std::string& path, const nlohmann::json& value);
int64_t AmountOf(const std::string& path, const nlohmann::json& value, const nlohmann::json& own);

// What becomes of the values in `own`, which were changed at this device. `before`: as the record was when the devices
// parted. `receipts`: by path of what was reached here, the amounts that were paid for it; below nothing: given.
nlohmann::json JoinedRecord(const nlohmann::json& before, const nlohmann::json& own, const nlohmann::json& there,
                            const nlohmann::json& receipts);

bool OwesMoney(const nlohmann::json& record);
