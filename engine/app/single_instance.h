// Lets only one game run for each profile, as two would overwrite each other's files. The first one listens on a local
// socket; a later start sends its link there, if it has one, and exits.
#pragma once
#include <optional>
#include <string>

class SingleInstance {
public:
  explicit SingleInstance(const std::string& name) : name(name) { Open(); }  // `name`: one for each profile
  ~SingleInstance();
  SingleInstance(const SingleInstance&) = delete;

  bool IsFirst() const { return listener >= 0; }
  bool SendLink(const std::string& link);       // false if the running game has exited, so that this one IsFirst
  std::optional<std::string> NextLink() const;  // the next link from a later start; "" if it had none

private:
  void Open();

  std::string name;
  int listener = -1;
};
