// One line for each message, from any thread. Listeners hear each line on the thread that wrote it.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

enum class LogLevel { Debug, Info, Warning, Error };

void LogDebug(const std::string& text);  // what only matters to whoever looks for a fault
void LogInfo(const std::string& text);   // the steps of what goes well
void LogWarning(const std::string& text);
void LogError(const std::string& text);
// The exception being handled: "Canvas/Shop Shop.OnStart: Label is not set". Call it inside a catch block.
void LogCaught(const std::string& where);

// What is written to the terminal, from warnings on if nobody asks for more; listeners hear everything.
void SetLogLevel(LogLevel least);
bool SetLogLevel(std::string_view name);  // "debug", "info", "warning", "error"; false for any other

class LogListener {  // hears until it is gone
public:
  using Hear = std::function<void(LogLevel level, const std::string& text)>;
  explicit LogListener(Hear hear);
  ~LogListener();
  LogListener(const LogListener&) = delete;

private:
  std::shared_ptr<Hear> hear;
};
