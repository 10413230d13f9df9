// Is the world outside there, and what time is it there? Both ask fixed pages, whose addresses are settings.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/global.h"
#include "engine/net/http_client.h"

class ConnectionTester {
public:
  using Callback = std::function<void(bool connected, const std::string& error)>;
  static std::vector<std::string> urlList();      // asked in turn until one answers
  static void TestConnection(Callback callback);  // one at a time, another one is refused at once
  static void TestConnection(std::vector<std::string> urls, Callback callback);
};

class IOnlineTimeParser {
public:
  virtual ~IOnlineTimeParser() = default;
  virtual std::string GetUrl() const = 0;                                              // empty: out of service
  virtual std::string GetTimeStringFromWWWText(const std::string& wwwText) const = 0;  // empty: no time there
};

class TimeParseTimePage : public IOnlineTimeParser {  // the bold time before "UTC"
public:
  std::string GetUrl() const override;
  std::string GetTimeStringFromWWWText(const std::string& wwwText) const override;
};

class OnlineTimeGetter {  // for one question; forgets it when destroyed
public:
  using Parsers = std::vector<std::shared_ptr<IOnlineTimeParser>>;
  // None when a page could not be reached; the device's own time only when no source is in service.
  void GetOnlineTime(const Parsers* parserList, std::function<void(const std::optional<std::string>& time)> callback);

private:
  void Ask(Parsers parsers, size_t next, size_t outOfService,
           std::function<void(const std::optional<std::string>&)> callback);
  HttpClient web;
};
