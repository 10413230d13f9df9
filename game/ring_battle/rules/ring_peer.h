// A classic battle between two devices. Each plays both boards; its own player is player one, the other one player two.
// This tells the other device what player one does, and does for player two what the other device tells. The host's
// board goes over once a second, so that the two stay alike, and the host decides how the match ends.
#pragma once
#include <functional>
#include <vector>

#include "game/ring_battle/rules/line_controller_p2.h"
#include "game/ring_battle/rules/ring_events.h"
#include "game/ring_battle/rules/sync_state.h"

namespace Model {

class RingPeer : public Object {
public:
  enum function : int {  // numbers of its messages
    MoveAimLine = 0,     // lane; again now and then while the finger is down
    ShootBubble = 1,     // lane, bubble
    SwipeBall = 2,       // the bubble that comes next; a rainbow: the loaded one has turned into it
    OnButtonDown = 3,    // the two have changed places
    AttackChargeAnimation = 5,
    SetInitialSwipeBalls = 30,  // loaded and next bubble; how many there are of each special one
    MatchEnd = 31,              // result, as the host sees it
  };
  struct Line {  // to the other device
    std::function<void(function number, const std::vector<int>& values)> Send;
    std::function<void(const std::string& board)> ServerSendSyncMessage;  // only the host has one
  };

  RingPeer(RingMatch& match, RingEvents& events, Line line);
  void Step();  // after each step of the match, from the first one on that both players see

  bool Receive(int number, const std::vector<int>& values);  // false: it is none of these
  void ReceiveBoard(const std::string& text) { sync.ReceiveStringState(match, text); }

private:
  bool IsHost() const { return bool(line.ServerSendSyncMessage); }
  void SendStart();
  void SendAim();
  void SendBoard() { line.ServerSendSyncMessage(SyncState::SendStringState(match)); }
  void SendEnd();
  void OnShot(const TargetBall_Parent& shot);
  void OnQueue(Player who, QueueMove move);

  RingMatch& match;
  Line line;
  LineControllerP2 playerTwo;
  SyncState sync;
  bool dealt = false;  // the other device knows the first bubbles
  int aimTold = -1;
  float untilAim = 0;  // seconds
  bool charged = false;
  bool ended = false;    // the other device knows how
  float untilBoard = 0;  // seconds
};

}  // namespace Model
