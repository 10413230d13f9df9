// The link between two devices in one house. One hosts and takes one guest; both tell who they are, and when both have
// accepted, the host leads them from scene to scene. What one player says reaches the other through the host.
// One stands from the lobby on, on a node that outlives its scene, until "NetworkReset" ends it.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/net/tcp_client.h"
#include "engine/net/tcp_host.h"
#include "game/battle_model/model/game_result.h"
#include "game/network/lan_messages.h"
#include "server/protocol/frames.h"

class NetworkManager_Custom : public Component {
public:
  struct PlayerInformation {
    std::string playerName;
    int64_t wins = 0;
    int losses = 0, draws = 0;
    bool isReady = false;  // wants to go on: to the choice of fighters, to the battle, to the next one
    int shells = 0;
  };

  static inline Global<Ref<NetworkManager_Custom>> instance;
  static inline Global<int> intPort{8452};
  static inline Global<int> houseMusic{0};  // the track of the matches: the host's choice
  static constexpr const char* defaultIP = "localhost";
  static bool IsNetwork() { return bool(instance.value); }  // two devices play, or are about to
  static bool IsNetworkStartScene();                        // where a guest may still come and go

  bool isServer = false;
  PlayerInformation localPlayer{"Unknownhost"}, otherPlayer{"Unknownguest"};
  std::vector<Model::GameResult> results;  // of the matches since the two met
  bool HasOther() const { return line != nullptr; }
  Event<int, const std::string&> OnMessage;  // what the other player says: its number and its bytes

  bool StartHost();  // false when this device can't host
  void setIP(const std::string& address) { networkAddress = address; }
  void JoinLocalGame();
  void Stop();                                // hosting or joining; nobody here is told
  void LoseOther(const std::string& reason);  // the line is cut, or nothing comes over it
  std::string WhoIsGone() const;              // in words

  void Send(int id, const std::string& payload = {});  // to the other player
  void ClientSendMsgReady() { SendAnswer("ready"); }
  void ClientSendMsgNotReady() { SendAnswer("notready"); }

  // Where the host leads both; false on a guest
  bool StartCharacterSelectScreen() { return ChangeScene("CharacterSelectNetwork"); }
  bool StartPlayScene();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  enum class Sender { Host, Guest };
  struct Line {  // to the other device
    std::unique_ptr<TcpClient> link;
    FrameReader frames{48 << 10};
    float allowance = 0;  // messages that may come before they are too many
  };

  struct Knock {  // of somebody who has yet to say who they are
    std::string address;
    std::unique_ptr<Line> line;
    float patience;
  };

  void Open(std::unique_ptr<Line> opened);
  void ListenToLine();
  void Handle(const GameFrame& message);
  void OpenDoor();
  void ListenAtDoor();
  void TakeGuest(std::unique_ptr<Line> guest, const GameFrame& card);
  void DropGuest();

  void HandleFromGuest(int id, const std::string& payload);  // on the host
  void HandleFromHost(int id, const std::string& payload);   // on the guest
  void TakeAnswer(Sender from, const std::string& answer);
  void TakeCard(const std::string& payload);
  void ReadOwnRecord();  // into localPlayer
  RPCPlayerInformationMessage OwnCard();
  void ShowChallenge();
  void SendAnswer(const std::string& answer);
  bool ChangeScene(const std::string& scene);
  void Follow(const std::string& scene);
  void OnSceneBegins(const std::string& scene);

  TcpHost host;
  std::unique_ptr<Line> line;
  std::string networkAddress;
  std::vector<Knock> atDoor;
  float untilGuestIsLate = 0;  // seconds the guest may still take for their answer
  std::string ledTo;           // the scene that the host has led both to

  SCENE_COMPONENT(NetworkManager_Custom, Component)
};

inline NetworkManager_Custom& HouseLink() { return *NetworkManager_Custom::instance.value; }  // while two devices play

void FightInHouse();  // the next battle is one of them
