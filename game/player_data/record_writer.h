// Who wrote the player's record last stands in it: the marks of the last updates, newest first: "RUN/5 RUN/4 OLDER/17
// ". So one run of the game learns that an update has arrived whose answer was lost, and that somebody else has played
// on.
#pragma once
#include <string>

struct RecordWriter {
  static constexpr const char* path = "settings/savedBy";

  std::string run;     // no two are called the same
  int updates = 0;     // that have arrived
  std::string before;  // the marks that were there when it looked last

  std::string Mark() const { return run + "/" + std::to_string(updates) + " "; }  // of the next update
  std::string Marks() const { return (Mark() + before).substr(0, longestMemory); }
  bool HasArrived(const std::string& marks) const { return marks.find(Mark()) != marks.npos; }
  bool WroteLast(const std::string& marks) const { return marks == before || marks.starts_with(run + "/"); }

private:
  static constexpr size_t longestMemory = 500;
};
