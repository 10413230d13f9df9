#include "engine/core/log.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <exception>
#include <mutex>
#include <vector>

namespace {
constexpr std::array marks{"debug", "info", "warning", "error"};  // names of the LogLevels

struct Listeners {
  std::mutex mutex;
  std::vector<std::shared_ptr<LogListener::Callback>> all;
  LogLevel least = LogLevel::Warning;
};
Listeners& TheListeners() {
  static auto& listeners = *new Listeners;  // never destroyed: static objects may log while the program exits
  return listeners;
}

std::string OnOneLine(std::string text) {
  for (size_t at = 0; (at = text.find('\n', at)) != std::string::npos;) text.replace(at, 1, " | ");
  return text;
}

void Log(LogLevel level, const std::string& message) {
  std::string text = OnOneLine(message);
  auto& listeners = TheListeners();
  std::vector<std::shared_ptr<LogListener::Callback>> now;
  {
    std::lock_guard lock(listeners.mutex);
    if (level >= listeners.least) std::fprintf(stderr, "%s: %s\n", marks[size_t(level)], text.c_str());
    now = listeners.all;
  }
  for (auto& callback : now) (*callback)(level, text);  // not locked, because listeners may write to the log
}
}  // namespace

void LogDebug(const std::string& text) { Log(LogLevel::Debug, text); }
void LogInfo(const std::string& text) { Log(LogLevel::Info, text); }
void LogWarning(const std::string& text) { Log(LogLevel::Warning, text); }
void LogError(const std::string& text) { Log(LogLevel::Error, text); }

void LogCaught(const std::string& where) {
  try {
    throw;
  } catch (const std::exception& error) {
    LogError(where + ": " + error.what());
  } catch (...) {
    LogError(where + ": an error without a text");
  }
}

void SetLogLevel(LogLevel least) {
  std::lock_guard lock(TheListeners().mutex);
  TheListeners().least = least;
}

bool SetLogLevel(std::string_view name) {
  auto found = std::find(marks.begin(), marks.end(), name);
  if (found == marks.end()) return false;
  SetLogLevel(LogLevel(found - marks.begin()));
  return true;
}

LogListener::LogListener(Callback callback) : callback(std::make_shared<Callback>(std::move(callback))) {
  std::lock_guard lock(TheListeners().mutex);
  TheListeners().all.push_back(this->callback);
}

LogListener::~LogListener() {
  std::lock_guard lock(TheListeners().mutex);
  std::erase(TheListeners().all, callback);
}
