// Listens for web calls and hands each to the route that answers it.
#pragma once
#include <memory>
#include <vector>

#include "server/web.h"

namespace boost::asio {
class io_context;
}

struct ServerSettings;

namespace Backend {

class ConnectionMemoryLimit;
struct Workers;

class WebServer {
public:
  WebServer(boost::asio::io_context& network, Workers& workers, ConnectionMemoryLimit& memoryLimit,
            const ServerSettings& settings);
  ~WebServer();
  int Port() const;
  void Start(std::vector<WebApi> apis);

private:
  std::shared_ptr<struct WebListener> listener;
  std::unique_ptr<class ConnectionAcceptor> acceptor;
};

}  // namespace Backend
