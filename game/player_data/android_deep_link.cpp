#include "game/player_data/android_deep_link.h"

#include "engine/core/blank.h"
#include "engine/core/global.h"
#include "engine/core/log.h"
#include "engine/core/read_number.h"

static Global<std::string> openedWith;

void AndroidDeepLink::Opened(const std::string& url) { openedWith = url; }

std::optional<std::string> AndroidDeepLink::GetURL() {
  if (openedWith->empty()) return {};
  return *openedWith;
}

std::optional<std::string> AndroidDeepLink::GetValue(const std::string& url, const std::string& key) {
  if (IsBlank(url) || IsBlank(key)) {
    LogError("Url or parameter key cannot be empty string.");
    return {};
  }
  char mark = url.find('?') != url.npos ? '?' : '#';
  size_t from = url.find(mark);
  if (from == url.npos) return {};
  std::string query = url.substr(from + 1, url.find(mark, from + 1) - from - 1);
  for (size_t at = 0; at <= query.size();) {
    std::string piece = query.substr(at, query.find('&', at) - at);
    at += piece.size() + 1;
    size_t equals = piece.find('=');
    if (piece.substr(0, equals) != key) continue;
    if (equals == piece.npos) return {};
    return piece.substr(equals + 1, piece.find('=', equals + 1) - equals - 1);
  }
  return {};
}

std::optional<std::string> AndroidDeepLink::GetValueInString(const std::string& name) {
  return GetValue(*openedWith, name);
}

template <class T> static T Number(const std::optional<std::string>& text) {
  return ReadNumber<T>(text.value_or("")).value_or(T{});
}
int AndroidDeepLink::GetValueInInt(const std::string& name) { return Number<int>(GetValueInString(name)); }
float AndroidDeepLink::GetValueInFloat(const std::string& name) { return Number<float>(GetValueInString(name)); }
