// Small values kept on this computer, one file for each profile: integers, decimals and texts by key.
// Main thread only.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <variant>

class Preferences {
public:
  static Preferences& Current();  // those of the profile that plays

  // A damaged file is put aside. Its last good copy takes its place; without one all defaults hold.
  explicit Preferences(std::filesystem::path file);

  // The fallback holds for what is missing or of another kind.
  int Integer(const std::string& key, int fallback = 0) const { return Read(key, fallback); }
  float Decimal(const std::string& key, float fallback = 0) const { return Read(key, fallback); }
  std::string Text(const std::string& key, const std::string& fallback = {}) const { return Read(key, fallback); }
  bool Has(const std::string& key) const { return values.contains(key); }

  // Changes reach the disk with the next Save; the game saves when it loses focus, pauses or quits.
  void Set(const std::string& key, int value) { Write(key, value); }
  void Set(const std::string& key, float value) { Write(key, value); }
  void Set(const std::string& key, const std::string& value) { Write(key, value); }
  void Set(const std::string& key, const char* value) { Write(key, std::string(value)); }
  void Remove(const std::string& key) { changed |= values.erase(key) > 0; }
  void Clear();

  bool Save();  // at once; false, and a line in the log, when the disk refuses: the old file stays whole then

private:
  using Value = std::variant<int, float, std::string>;
  template <class T>
  T Read(const std::string& key, const T& fallback) const {
    auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
  }
  void Write(const std::string& key, Value value);

  std::filesystem::path file;
  std::map<std::string, Value> values;
  std::string others = "{}";  // what a newer version has written, as JSON: kept as it is
  bool changed = false;
};
