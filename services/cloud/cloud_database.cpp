#include "services/cloud/cloud_database.h"

#include <nlohmann/json.hpp>

#include "engine/core/global.h"
#include "engine/core/json_depth.h"
#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/net/http_client.h"
#include "engine/net/network.h"

namespace {

class ServerDatabase : public CloudDatabase {
public:
  void Read(const std::string& path, OnRead onRead) override {
    CallCloud("GET", "/record/" + Address(path), nullptr, [onRead](const Tree& answer, const CloudError& error) {
      onRead(error.empty() ? answer.value("value", Tree()) : Tree(), error);
    });
  }
  void Update(const std::string& path, const Tree& values, OnWritten onWritten) override {
    CallCloud("POST", "/record/" + Address(path), values,
              [onWritten](const Tree&, const CloudError& error) { onWritten(error); });
  }
  void Highest(const std::string& path, const int* endAt, OnRead onRead) override {
    CallCloud("GET", "/leaderboard/" + Address(path) + (endAt ? "?endAt=" + std::to_string(*endAt) : ""), nullptr,
              onRead);
  }

private:
  static std::string Address(const std::string& path) {  // percent-encodes a path, except for its slashes
    std::string all;
    for (size_t from = 0; from <= path.size();) {
      size_t to = std::min(path.find('/', from), path.size());
      all += PercentEncoded(path.substr(from, to - from)) + (to < path.size() ? "/" : "");
      from = to + 1;
    }
    return all;
  }
};

std::unique_ptr<CloudDatabase> own;
Global<CloudConnection> connection;

}  // namespace

CloudDatabase& CloudDatabase::Default() {
  static ServerDatabase server;
  return own ? *own : server;
}
void CloudDatabase::Use(std::unique_ptr<CloudDatabase> database) { own = std::move(database); }

CloudConnection& Cloud() { return connection; }

std::string PerServerKey(const std::string& key) { return Cloud().host.empty() ? key : key + "@" + Cloud().host; }

bool CloudReachable() {
  std::string& address = Cloud().address;
  return !address.empty() && !NetworkOff() && (address.starts_with("http://127.0.0.1") || NetworkReachable());
}

// When the server rejects a request for a room or a match, the HTTP status is 200 and the JSON contains an error code.
static int StatusOf(const HttpAnswer& answer, const nlohmann::json& json) {
  const auto code = json.is_object() ? json.find("code") : json.end();
  const bool refused = answer.status == 200 && code != json.end() && code->is_number_integer() && *code != 0;
  return refused ? code->get<int>() : answer.status;
}

// True if the request may succeed later: after 401 once the player has signed in, otherwise after a while.
static bool MayPass(int status) { return status == 401 || status == 408 || status == 429 || status >= 500; }

static CloudError ErrorOf(const HttpAnswer& answer, const nlohmann::json& json) {
  if (answer.status == 0) {
    LogWarning("The server does not answer: " + answer.error);
    return "The server does not answer. Please try again later.";
  }
  const bool explained = json.is_object() && json.contains("error") && json["error"].is_string();
  if (!explained)  // the reply may come from a proxy or a Wi-Fi login page
    return "The server answered " + std::to_string(StatusOf(answer, json)) + ".";
  return {json["error"].get<std::string>(), answer.status >= 400 && !MayPass(answer.status)};
}

static void Refuse(const CloudDatabase::OnRead& done, const CloudError& error, const std::string& token) {
  const bool signedInSince = token != Cloud().token;
  if (error.SessionEnded() && !token.empty() && !signedInSince) CloudConnection::sessionEnded();
  done(nullptr, error);
}

void CallCloud(const std::string& method, const std::string& path, const nlohmann::json& body,
               CloudDatabase::OnRead done, double timeout) {
  if (Cloud().address.empty()) return Post([done] { done(nullptr, "There is no connection to the server."); });
  static HttpClient client;
  HttpRequest request{.method = method,
                      .url = Cloud().address + path,
                      .headers = {{"Content-Type", "application/json"}},
                      .body = body.is_null() ? "" : body.dump(),
                      .timeout = timeout,
                      .mayRepeat = true};
  if (!Cloud().token.empty()) request.headers.emplace_back("Authorization", "Bearer " + Cloud().token);
  client.Send(std::move(request), [done, token = Cloud().token](const HttpAnswer& answer) {
    auto json = nlohmann::json::parse(IsTooDeep(answer.body) ? std::string_view() : answer.body, nullptr, false);
    if (StatusOf(answer, json) == 200 && json.is_object()) done(json, "");
    else Refuse(done, ErrorOf(answer, json), token);
  });
}
