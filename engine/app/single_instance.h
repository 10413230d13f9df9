// Lets only one game run for each profile, as two would overwrite each other's files. The first one listens on a local
// socket; a later start sends its link there, if it has one, and exits.
#pragma once
#include <optional>
#include <string>

class SingleInstance {
public:
  // `name` identifies what only one running game may use, such as a profile.
  explicit SingleInstance(const std::string& name) : name(name) { Open(); }
  ~SingleInstance();
  SingleInstance(const SingleInstance&) = delete;

  bool IsFirst() const { return listener >= 0; }
  bool SendLink(const std::string& link);  // false if the running game has exited, so that this one IsFirst
  // Later starts of the game send their links to this one. Returns the next link, "" from a start without a link, or
  // nullopt if there are no more.
  std::optional<std::string> NextLink() const;

private:
  void Open();

  std::string name;
  int listener = -1;
};
