// One line for each message, from any thread. Listeners hear each line on the thread that wrote it.
#pragma once
#include <functional>
#include <memory>
#include <string>

enum class LogLevel { Debug, Info, Warning, Error };

void LogDebug(const std::string& text);  // written only when asked for, see SetLogLevel
void LogInfo(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);
// The exception being handled: "Canvas/Shop Shop.OnStart: Label is not set". Call it inside a catch block.
void LogCaught(const std::string& where);

void SetLogLevel(LogLevel least);  // what is written to the terminal; listeners hear everything

class LogListener {  // hears until it is gone
public:
  using Hear = std::function<void(LogLevel level, const std::string& text)>;
  explicit LogListener(Hear hear);
  ~LogListener();
  LogListener(const LogListener&) = delete;

private:
  std::shared_ptr<Hear> hear;
};
