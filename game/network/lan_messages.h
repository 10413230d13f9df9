// What two devices in one house send each other, byte by byte. Readers throw at what is cut short or can't be right.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum LanMessageId {
  Lan_PlayerInformation = 800,
  Lan_Ready = 801,
  Lan_StringRPC = 802,  // what the in-match channel says
  Lan_CharacterSelected = 806,
  Lan_CharacterReady = 807,
  Lan_SceneLoaded = 808,
  Lan_SelectPing = 809,
  Lan_ChangeScene = 810,  // to the guest: its name
  Lan_FunctionRPC = 903,
  Lan_Sync = 906,
};

class LanWriter {  // small numbers take one byte
public:
  std::string bytes;

  LanWriter& Packed(uint64_t value);
  LanWriter& Packed(int32_t value) { return Packed(uint64_t(uint32_t(value))); }
  LanWriter& Packed(int64_t value) { return Packed(uint64_t(value)); }
  LanWriter& Text(std::string_view text);
  LanWriter& Plain(uint64_t value, int size);  // lowest byte first
};

class LanReader {
public:
  explicit LanReader(std::string_view bytes) : rest(bytes) {}
  uint64_t Packed();
  int32_t Number() { return int32_t(uint32_t(Packed())); }
  std::string Text();
  uint64_t Plain(int size);

private:
  std::string_view Take(size_t size);
  std::string_view rest;
};

struct RPCPlayerInformationMessage {
  std::string playerName;
  int onlinePVPTime = 0;  // seconds of a match; -1: no limit
  int64_t wins = 0;
  int losses = 0, draws = 0;
  int musicIndex = 0;
  int shells = 0;

  std::string ToBytes() const;
  static RPCPlayerInformationMessage FromBytes(std::string_view bytes);
};

struct RPCFunctionsMessage {
  int functionNumber = 0;
  std::vector<int> intVariables;
  std::string string1;

  std::string ToBytes() const;
  static RPCFunctionsMessage FromBytes(std::string_view bytes);
};
