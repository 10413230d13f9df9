// Web requests: asked from the main thread, answered there, each exactly once.
// A client that is destroyed calls nobody back; what it has sent still goes out.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

struct HttpRequest {
  std::string method = "GET";  // or POST, PUT, DELETE
  std::string url;
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;        // UTF-8
  double timeout = 30;     // seconds for the whole exchange
  bool mayRepeat = false;  // our servers do a call once, though its connection ended and it comes again
};

struct HttpAnswer {
  int status = 0;     // what the server said, 200 when all is well; 0 when no answer came
  std::string body;   // UTF-8
  std::string error;  // why no answer came: "Timeout was reached"
};

class HttpClient {
public:
  using Done = std::function<void(const HttpAnswer&)>;

  HttpClient();
  HttpClient(const HttpClient&) = delete;
  void Send(HttpRequest request, Done done = {});
  void Get(std::string url, Done done) { Send({.url = std::move(url)}, std::move(done)); }

private:
  std::shared_ptr<class HttpWorker> worker;           // one thread for all clients
  std::shared_ptr<std::map<uint64_t, Done>> waiting;  // who wants which answer; answers find it gone with its client
  uint64_t lastRequest = 0;
};

std::string PercentEncoded(const std::string& name);  // as one part of an address
