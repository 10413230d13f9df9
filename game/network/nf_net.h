// The game's end of the game link: the words that two online players exchange travel over it. Main thread only.
// An NFNet holds one connection at a time, tells how far it has come, and beats its heart.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/names.h"
#include "engine/net/tcp_client.h"
#include "server/protocol/envelope.h"
#include "server/protocol/frames.h"

class NFNet;

// Who or what a message is about: two numbers, "12-345" as a text.
struct NFGUID {
  int64_t nHead64 = 0, nData64 = 0;
  bool operator==(const NFGUID&) const = default;
  bool IsNull() const { return *this == NFGUID(); }
  std::string ToString() const { return std::to_string(nHead64) + "-" + std::to_string(nData64); }
  static bool Parse(const std::string& text, NFGUID& id);  // false, and 0-0, when the text is none
};

enum class NFTCPClientState { Connecting, Connected, Disconnected };

// One connection: bytes to frames, frames to the dispatcher of its owner.
class NFClientNet {
public:
  explicit NFClientNet(NFNet& net);
  void Connect(const std::string& host, int port);  // does nothing when connected
  void Disconnect();
  void SendBytes(const std::string& bytes);  // dropped unless connected
  bool IsConnected() const { return state == NFTCPClientState::Connected; }
  NFTCPClientState GetState() const { return state; }

private:
  void OnReceived(const std::string& bytes);
  void OnEnd(const std::string& why);

  NFNet& net;
  NFTCPClientState state = NFTCPClientState::Disconnected;
  TcpClient link;
  FrameReader frames;
};

// Who handles which message. Handlers of one id are called in the order in which they were registered.
class NFBinraryMessageEvent {
public:
  using MsgDelegation = std::function<void(const std::string& body)>;
  using ResultCodeDelegation = std::function<void()>;

  void RegisteredDelegation(int id, MsgDelegation handler) { messages[id].push_back(std::move(handler)); }
  void RegisteredResultCodeDelegation(int code, ResultCodeDelegation handler) {
    codes[code].push_back(std::move(handler));
  }
  bool DoDelegation(int id, const std::string& body) const;  // false when nobody handles it
  bool DoResultCodeDelegation(int code) const;

private:
  std::map<int, std::vector<MsgDelegation>> messages;
  std::map<int, std::vector<ResultCodeDelegation>> codes;
};

class NFBinarySendLogic {
public:
  explicit NFBinarySendLogic(NFNet& net) : xNet(net) {}
  void SendMsg(const NFGUID& sender, NFMsg::EGameMsgID id, const google::protobuf::MessageLite& message);
  void RequireHeartBeat(const NFGUID& sender);
  void RequireVerifyWorldKey(const std::string& account, const std::string& key);
  void RequireChat(const NFGUID& sender, const NFGUID& target, int type, const std::string& text);

private:
  NFNet& xNet;
};

class NFNet {
public:
  enum PLAYER_STATE {
    E_NONE = 0,
    E_WAITING_PLAYER_LOGIN = 1,  // connected
    E_HAS_PLAYER_LOGIN = 2,
    E_HAS_VERIFY = 7,  // the server knows who we are
    E_PLAYER_GAMEING = 9,
    E_DISCOUNT = 10,  // lost or closed
  };

  std::unique_ptr<NFClientNet> mxClient;  // this and the next two are new for each connection
  std::shared_ptr<NFBinraryMessageEvent> mxBinMsgEvent;
  std::unique_ptr<NFBinarySendLogic> mxSendLogic;
  float fTime = 0;  // since the last heartbeat
  std::string strRoleName;
  NFGUID nMainRoleID;
  PLAYER_STATE mPlayerState = E_NONE;

  void StartConnect(const std::string& address, int port);
  void Update();  // once a frame
  void Destroy();

private:
  void RegisterHandlers();
};
SCENE_ENUM(NFNet::PLAYER_STATE, E_NONE, E_WAITING_PLAYER_LOGIN, E_HAS_PLAYER_LOGIN, E_HAS_VERIFY, E_PLAYER_GAMEING,
           E_DISCOUNT)

// Gives every connection its turn in each frame, and tells its owner when it has come further.
class NFUserNetUpdater {
public:
  using OnStateChanged = std::function<void(NFNet::PLAYER_STATE now, NFNet::PLAYER_STATE before)>;
  static void Add(NFNet* connection, OnStateChanged changed);  // one that is in already stays as it is
  static void Remove(NFNet* connection);
};
