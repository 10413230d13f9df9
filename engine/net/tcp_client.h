// A TCP link: bytes go out at once and come in as they arrive. It knows nothing of what they mean.
// Main thread only; all it has to tell, it tells there, in the order in which it happened.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

class TcpClient {
public:
  std::function<void()> onConnected;
  std::function<void(const std::string& bytes)> onReceived;
  std::function<void(const std::string& reason)> onLost;  // refused, timed out, closed by the other side: told once

  ~TcpClient() { Close(); }
  void Connect(const std::string& host, int port, double timeout = 10);  // returns at once; ends an earlier link
  void Adopt(int socket);                                                // one who came to a TcpHost: connected already
  void Send(std::string_view bytes);                                     // dropped unless connected
  void Close();                                                          // nothing is told after it, not even `onLost`
  bool Connected() const;
  static void LoseAll();  // as when the network goes

private:
  std::shared_ptr<struct TcpLink> link;  // shared with its reader thread; none before Connect and after the end
};
