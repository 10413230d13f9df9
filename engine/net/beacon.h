// Short texts to everybody in the same house, and what others call out there. Nobody needs to know an address first.
#pragma once
#include <optional>
#include <string>

class Beacon {
public:
  ~Beacon() { Close(); }
  bool Listen(int port);  // several programs on one device may; false, and a line in the log, when it can't be done
  bool Open();            // to call only
  void Close();
  bool IsOpen() const { return socket >= 0; }

  void Call(const std::string& text, int port) const;  // at most LongestCall bytes

  struct Heard {
    std::string address, text;
    int port = 0;  // the caller's: the same on all networks that he calls on
  };
  std::optional<Heard> Next();  // none when nothing more was heard

  static constexpr size_t LongestCall = 1024;

private:
  int socket = -1;
};
