#include "game/network/lan_messages.h"

#include <stdexcept>

LanWriter& LanWriter::Plain(uint64_t value, int size) {
  for (; size > 0; size--, value >>= 8) bytes += char(value);
  return *this;
}

LanWriter& LanWriter::Packed(uint64_t value) {
  if (value <= 240) return Plain(value, 1);
  if (value <= 2287) return Plain((value - 240) / 256 + 241, 1).Plain((value - 240) % 256, 1);
  if (value <= 67823) return Plain(249, 1).Plain((value - 2288) / 256, 1).Plain((value - 2288) % 256, 1);
  int size = 3;
  while (size < 8 && value >> (8 * size)) size++;
  return Plain(uint64_t(247 + size), 1).Plain(value, size);
}

LanWriter& LanWriter::Text(std::string_view text) {
  constexpr size_t longest = 32767;
  if (text.size() > longest) throw std::length_error("text too long for a LAN message");
  Plain(text.size(), 2).bytes += text;
  return *this;
}

std::string_view LanReader::Take(size_t size) {
  if (size > rest.size()) throw std::runtime_error("truncated LAN message");
  auto taken = rest.substr(0, size);
  rest.remove_prefix(size);
  return taken;
}

uint64_t LanReader::Plain(int size) {
  uint64_t value = 0;
  auto bytes = Take(size_t(size));
  for (int i = size - 1; i >= 0; i--) value = value << 8 | uint8_t(bytes[size_t(i)]);
  return value;
}

uint64_t LanReader::Packed() {
  const uint64_t first = Plain(1);
  if (first <= 240) return first;
  if (first <= 248) return 240 + 256 * (first - 241) + Plain(1);
  if (first > 249) return Plain(int(first) - 247);
  const uint64_t high = Plain(1);
  return 2288 + 256 * high + Plain(1);
}

std::string LanReader::Text() { return std::string(Take(Plain(2))); }

std::string RPCPlayerInformationMessage::ToBytes() const {
  return LanWriter()
      .Text(playerName)
      .Packed(onlinePVPTime)
      .Packed(wins)
      .Packed(losses)
      .Packed(draws)
      .Packed(musicIndex)
      .Packed(shells)
      .bytes;
}

RPCPlayerInformationMessage RPCPlayerInformationMessage::FromBytes(std::string_view bytes) {
  LanReader in(bytes);
  return {in.Text(), in.Number(), int64_t(in.Packed()), in.Number(), in.Number(), in.Number(), in.Number()};
}

std::string RPCFunctionsMessage::ToBytes() const {
  LanWriter out;
  out.Plain(uint32_t(functionNumber), 4).Plain(intVariables.size(), 2);
  for (int number : intVariables) out.Packed(number);
  return out.Text(string1).bytes;
}

RPCFunctionsMessage RPCFunctionsMessage::FromBytes(std::string_view bytes) {
  LanReader in(bytes);
  RPCFunctionsMessage message{int(uint32_t(in.Plain(4)))};
  for (auto left = in.Plain(2); left > 0; left--) message.intVariables.push_back(in.Number());
  message.string1 = in.Text();
  return message;
}
