#include "server/protocol/frames.h"

namespace {

uint32_t ReadNumber(const char* bytes, int size) {
  uint32_t number = 0;
  for (int i = 0; i < size; i++) number = number << 8 | uint8_t(bytes[i]);
  return number;
}

void AppendNumber(std::string& bytes, uint32_t number, int size) {
  for (int i = size - 1; i >= 0; i--) bytes += char(number >> 8 * i);
}

}  // namespace

std::string ToBytes(uint16_t id, std::string_view body) {
  std::string bytes;
  bytes.reserve(NF_PACKET_HEAD_SIZE + body.size());
  AppendNumber(bytes, id, 2);
  AppendNumber(bytes, uint32_t(NF_PACKET_HEAD_SIZE + body.size()), 4);
  bytes += body;
  return bytes;
}

void FrameReader::Add(std::string_view bytes) {
  received.erase(0, std::exchange(consumed, 0));
  received += bytes;
}

std::optional<GameFrame> FrameReader::Next() {
  size_t left = received.size() - consumed;
  if (left < NF_PACKET_HEAD_SIZE) return {};
  const char* start = received.data() + consumed;
  size_t length = ReadNumber(start + 2, 4);
  if (length < NF_PACKET_HEAD_SIZE || length > longest)
    throw std::runtime_error("A frame can't be " + std::to_string(length) + " bytes long");
  if (left < length) return {};
  consumed += length;
  return GameFrame{uint16_t(ReadNumber(start, 2)),
                   std::string(start + NF_PACKET_HEAD_SIZE, length - NF_PACKET_HEAD_SIZE)};
}
