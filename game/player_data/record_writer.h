// Who wrote the player's record last stands in it, as the marks of the last updates, newest first: RUN/5 RUN/4
// OLDER/17, each with a blank behind it. By these a run of the game learns that an update has arrived whose answer was
// lost, and that the player has gone on at another device.
#pragma once
#include <string>

struct RecordWriter {
  static constexpr const char* path = "settings/savedBy";

  std::string run;   // no two are called the same
  int update = 0;    // the number of the next one, or of the one that is on its way
  std::string seen;  // the marks that were there when it looked last

  std::string Mark() const { return run + "/" + std::to_string(update) + " "; }
  std::string Marks() const { return (Mark() + seen).substr(0, longestMemory); }  // that go with the update
  bool HasArrived(const std::string& marks) const { return marks.find(Mark()) != marks.npos; }
  bool WroteLast(const std::string& marks) const { return marks == seen || marks.starts_with(run + "/"); }

private:
  static constexpr size_t longestMemory = 500;
};
