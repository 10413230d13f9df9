// The players' records and the leaderboards: one JSON tree, read and written by paths like "users/ID/items/pearls".
// Maps hold texts, numbers, flags and maps; an empty map is the same as nothing, and lists become maps "0", "1", ...
#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "server/sqlite.h"

namespace Backend {

using Json = nlohmann::json;

namespace Record {

// Without the slashes that may stand at its ends. Refuses what is no path: "a//b", "", control characters.
std::string CleanPath(std::string_view path);
std::vector<std::string> Split(const std::string& path);

Json Read(Sqlite& database, const std::string& path);     // null when nothing is there
int64_t Size(Sqlite& database, const std::string& path);  // bytes of all values below it, with their paths

// Sets each path below `base` to its value, replacing what was there; null removes. Other paths stay as they are.
// Gives by how many bytes all has grown.
int64_t Update(Sqlite& database, const std::string& base, const Json& values);

// The same in two steps. Only the second one needs the database, where others wait meanwhile.
struct Value {
  std::string path;
  SqlValue value;
  SqlValue list;  // that is ordered by this value; none: it orders nothing
};
struct Change {
  std::string path;
  std::vector<Value> values;
  size_t mapUpTo;        // so much of the path leads to a map; further down a plain value may stand, which becomes one
  size_t Steps() const;  // looks into the database, about
};
std::vector<Change> Prepare(const std::string& base, const Json& values);
int64_t Make(Sqlite& database, const std::vector<Change>& changes);

// The last `count` children of a list, ordered by their child "Score" and then by key, lowest first.
std::vector<std::pair<std::string, Json>> Last(Sqlite& database, const std::string& path, int count,
                                               std::optional<double> endAt);

}  // namespace Record

}  // namespace Backend
