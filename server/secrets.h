// Random texts, password hashes and texts that only this server can write. The key behind them is made at the first
// start and lies in a file that only the server's user can read.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Backend {

namespace Secrets {

std::string RandomText(size_t length);               // letters and digits
int64_t RandomNumber();                              // more than 0, and fits into an int
std::string ToText(std::string_view bytes);          // letters, digits, - and _
std::string FromText(std::string_view text);         // "" for what is none
std::string Fingerprint(std::string_view text);      // of a long random text: what is kept in its place
bool Equal(std::string_view a, std::string_view b);  // takes as long for nearly right as for quite wrong

std::string HashPassword(const std::string& password);  // slow on purpose, like the next
bool IsPassword(const std::string& password, const std::string& hash);

class Key {
public:
  Key(const std::string& file, bool mayBeNew);  // a missing one is made only for a new server
  std::string Derive(std::string_view purpose,
                     std::string_view text) const;  // the same each time, and no one can guess it

  // A readable text that can't be changed without notice. Opening gives "" when it is not ours or too old.
  static constexpr int LongestValid = 3600;  // seconds
  std::string Seal(std::string_view purpose, const std::string& text, int secondsValid) const;
  std::string Open(std::string_view purpose, const std::string& sealed) const;

private:
  std::string key;
};

}  // namespace Secrets

}  // namespace Backend
