// Two starts with one profile would overwrite each other's files. So the first one keeps a door, and a later one only
// knocks: it leaves its link there, if it has one, and ends.
#pragma once
#include <optional>
#include <string>

class Door {
public:
  explicit Door(const std::string& name) : name(name) { Open(); }  // one for each profile
  ~Door();
  Door(const Door&) = delete;

  bool Ours() const { return listener >= 0; }
  bool Knock(const std::string& link);        // at the other's door; when nobody opens, false, and it is ours
  std::optional<std::string> Answer() const;  // what a later start left since the last call; "" when it had no link

private:
  void Open();

  std::string name;
  int listener = -1;
};
