// Parses a text that consists of one number. Empty for any other text.
#pragma once
#include <charconv>
#include <optional>
#include <string_view>

template <class T> std::optional<T> ReadNumber(std::string_view text) {
  T value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}
