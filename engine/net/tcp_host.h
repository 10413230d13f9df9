// Waits for others to connect. It asks nobody to wait: whoever holds it looks once a frame whether somebody has come.
#pragma once
#include <memory>
#include <string>

class TcpClient;

class TcpHost {
public:
  ~TcpHost() { Close(); }
  bool Open(int port);  // 0: any free one. False, and a line in the log, when it is taken
  void Close();
  bool IsOpen() const { return socket >= 0; }
  int Port() const;

  struct Guest {
    std::unique_ptr<TcpClient> link;  // connected; none when nobody has come
    std::string address;
  };
  Guest Accept();

private:
  int socket = -1;
};
