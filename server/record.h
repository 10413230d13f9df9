// The players' records and the leaderboards: one JSON tree, read and written by paths like "users/ID/items/pearls".
// Maps hold texts, numbers, flags and maps; an empty map is the same as nothing, and lists become maps "0", "1", ...
#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Backend {

class Sqlite;
using Json = nlohmann::json;

namespace Record {

// Without the slashes that may stand at its ends. Refuses what is no path: "a//b", "", control characters.
std::string CleanPath(std::string_view path);
std::vector<std::string> Split(const std::string& path);

Json Read(Sqlite& database, const std::string& path);     // null when nothing is there
int64_t Size(Sqlite& database, const std::string& path);  // bytes of all values below it, with their paths

// Sets each path below `base` to its value, replacing what was there; null removes. Other paths stay as they are.
void Update(Sqlite& database, const std::string& base, const Json& values);

// The last `count` children of a list, ordered by their child "Score" and then by key, lowest first.
std::vector<std::pair<std::string, Json>> Last(Sqlite& database, const std::string& path, int count,
                                               std::optional<double> endAt);

}  // namespace Record

}  // namespace Backend
