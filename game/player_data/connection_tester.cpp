#include "game/player_data/connection_tester.h"

#include "engine/core/log.h"
#include "game/player_data/stored_date.h"
#include "services/cloud/cloud_database.h"

namespace {

Global<bool> testing{false};

void Test(std::vector<std::string> urls, size_t next, size_t tested, ConnectionTester::Callback callback) {
  while (next < urls.size() && urls[next].empty()) next++;
  if (next >= urls.size()) {
    testing = false;
    return callback(false, std::to_string(tested) + " of " + std::to_string(urls.size()) + " tested. No connection.");
  }
  static HttpClient web;
  LogInfo("Test " + urls[next]);
  constexpr double timeout = 4;  // seconds; short, since the player is waiting
  web.Send({.url = urls[next], .timeout = timeout}, [=](const HttpAnswer& answer) {
    if (answer.status >= 200 && answer.status < 400) {
      testing = false;
      return callback(true, "");
    }
    LogInfo("Cannot connect " + urls[next] + ": " +
            (answer.error.empty() ? std::to_string(answer.status) : answer.error));
    Test(urls, next + 1, tested + 1, callback);
  });
}

}  // namespace

std::vector<std::string> ConnectionTester::urlList() {
  return {Cloud().address + "/ping", Cloud().address + "/app-enabled.json"};
}

void ConnectionTester::TestConnection(Callback callback) { TestConnection(urlList(), std::move(callback)); }

void ConnectionTester::TestConnection(std::vector<std::string> urls, Callback callback) {
  if (testing) return callback(false, "An existing test is running.");
  if (urls.empty()) return callback(false, "No url to test.");
  testing = true;
  Test(std::move(urls), 0, 0, std::move(callback));
}

std::string TimeParseTimePage::GetUrl() const { return Cloud().address.empty() ? "" : Cloud().address + "/clock"; }

std::string TimeParseTimePage::GetTimeStringFromWWWText(const std::string& wwwText) const {
  size_t zone = wwwText.find("UTC");
  if (zone == wwwText.npos) return "";
  size_t bold = wwwText.rfind("<B>", zone), end = bold == wwwText.npos ? bold : wwwText.find("<BR>", bold);
  return end == wwwText.npos || end > zone ? "" : wwwText.substr(bold + 3, end - bold - 3);
}

void OnlineTimeGetter::GetOnlineTime(const Parsers* parserList,
                                     std::function<void(const std::optional<std::string>&)> callback) {
  if (!callback) return;
  if (!parserList) return callback({});
  RequestTime(*parserList, 0, 0, std::move(callback));
}

void OnlineTimeGetter::RequestTime(Parsers parsers, size_t next, size_t outOfService,
                                   std::function<void(const std::optional<std::string>&)> callback) {
  for (; next < parsers.size() && (!parsers[next] || parsers[next]->GetUrl().empty()); next++) outOfService++;
  if (next == parsers.size()) {
    if (outOfService == parsers.size()) return callback(WriteDate(DeviceTime()));
    return callback({});
  }
  web.Get(parsers[next]->GetUrl(), [=, this](const HttpAnswer& answer) {
    std::string time = answer.status == 200 ? parsers[next]->GetTimeStringFromWWWText(answer.body) : "";
    if (!time.empty()) return callback(time);
    RequestTime(parsers, next + 1, outOfService + (answer.status == 200), callback);
  });
}
