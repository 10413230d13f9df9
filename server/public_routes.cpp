// What needs no account: configuration, time, signs of life, and the reports that games send.
#include <filesystem>
#include <fstream>
#include <mutex>

#include "server/allowance.h"
#include "server/cloud_api.h"
#include "server/refusal.h"
#include "server/remote_config.h"
#include "server/settings.h"
#include "server/web_page.h"

namespace Backend {

namespace {

constexpr const char* LeaguePath = "/api/scoring/external/vorlank/";  // and the match's id
constexpr double Hour = 3600;
constexpr uintmax_t LongestFile = 64 << 20;  // then a new one is begun, and the one before the last is dropped

// One JSON object a line, each with the time at which it came.
class Reports {
public:
  Reports(std::string file, const ServerLimits& limits) : file(std::move(file)), allowed(limits.reports, Hour) {}

  void Add(const Json& report, const std::string& caller) {
    if (!allowed.Take(caller)) throw Refusal(429, "These were many reports. Please try again later.");
    std::string line = Json{{"time", UtcNow("%Y-%m-%dT%H:%M:%SZ")}, {"report", report}}.dump() + '\n';
    std::lock_guard lock(mutex);
    std::error_code missing;
    if (std::filesystem::file_size(file, missing) > LongestFile && !missing)
      std::filesystem::rename(file, file + ".old");
    std::ofstream out(file, std::ios::app);
    if (!(out << line).flush()) throw std::runtime_error("Can't write " + file);
  }

private:
  std::string file;
  Allowances allowed;
  std::mutex mutex;
};

void CheckLeagueResult(const Json& result) {
  TextOf(result, "playerId");
  std::string outcome = TextOf(result, "matchOutcome");
  auto statistics = result.find("matchStatistics");
  bool known = outcome == "win" || outcome == "lose" || outcome == "draw" || outcome == "na";
  if (!known || statistics == result.end() || !statistics->is_object() || !statistics->contains("gameTime") ||
      !(*statistics)["gameTime"].is_number())
    throw Refusal(400, "This is no result of a league match.");
  IntegerOf(*statistics, "score");
}

// The form in which public time pages show it: bold, up to the line's end, the time zone after it.
WebAnswer TimePage() {
  std::string time = UtcNow("%Y-%m-%d %H:%M:%S");
  return {200, "<HTML><HEAD><TITLE>Time</TITLE></HEAD><BODY><B>" + time + "<BR></B> UTC</BODY></HTML>\n", "text/html"};
}

// Where games lead their players that are too old for this server.
WebAnswer UpdatePage() {
  return Page(200,
              "<h1>There is a newer Vorlank</h1><p>Yours is too old to play with the others here. Get the new one "
              "from where you got yours, and start it with play.sh.</p>");
}

}  // namespace

std::vector<Route> PublicRoutes(RemoteConfig& config, const CloudPlaces& places, const ServerLimits& limits) {
  auto events = std::make_shared<Reports>(places.folder + "/events.jsonl", limits);
  auto league = std::make_shared<Reports>(places.folder + "/league.jsonl", limits);
  return {
      Open("GET", "/config",
           [&config, places](auto& request) {
             return WebAnswer{200, config.For(request.Header("host"), places.webPort, places.gamePort).dump()};
           }),
      Open("POST", "/events",
           [=](auto& request) { return events->Add(request.Body(), request.caller), WebAnswer{200, "{}"}; }),
      Open("POST", LeaguePath,
           [=](auto& request) {
             Json result = request.Body();
             CheckLeagueResult(result);
             result["match"] = request.path.substr(std::string_view(LeaguePath).size());
             league->Add(result, request.caller);
             return WebAnswer{200, "{}"};
           }),
      Open("GET", "/clock", [](auto&) { return TimePage(); }),
      Open("GET", "/update", [](auto&) { return UpdatePage(); }),
      Open("GET", "/ping", [](auto&) { return WebAnswer{200, "pong\n", "text/plain"}; }),
      Open("GET", "/app-enabled.json", [](auto&) { return WebAnswer{200, "true"}; }),
  };
}

}  // namespace Backend
