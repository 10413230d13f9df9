// Arranges a rematch: holds both players' answers, and creates the messages about them. It belongs to the
// `OnlineMatch`. Each lobby's result page shows the negotiation's state and forwards the player's choices.
//
// Each lobby has its own messages. In the quick lobby a player asks for one kind of rematch, and the opponent accepts
// or rejects it. In the internet lobby both accept or decline any rematch, and choose new fighters. The opponent may be
// in the other lobby, so replies use the kind of message in which the request came.
#pragma once
#include <functional>
#include <optional>
#include <set>

#include "game/network/controller_network_message.h"

class RematchNegotiation {
public:
  using Message = Controller_Network_Message;
  enum class Lobby { Quick, Internet };
  enum class State {
    Open,      // no request is open
    Asked,     // the opponent waits for the player's reply
    Waiting,   // the player waits for the opponent's reply
    Agreed,    // the next match can begin
    Rejected,  // the opponent has rejected a request, withdrawn one, or not replied in time
    PlayerNeedsShells,
    PlayerHasShells,  // the player can ask again
    OpponentNeedsShells,
    OpponentHasShells,
    Over,  // the opponent has left or wants no rematch
  };

  RematchNegotiation(Lobby lobby, std::function<void(Message)> send) : lobby(lobby), send(std::move(send)) {}

  State Now() const { return state; }
  std::optional<RematchKind> Own() const { return own; }        // what the player has requested or accepted
  std::optional<RematchKind> Theirs() const { return theirs; }  // what the opponent has requested or accepted
  bool MayAsk(RematchKind kind) const { return state != State::Waiting && !rejectedThere.contains(kind); }
  bool KeepsFighters() const { return own == RematchKind::SameFighters && theirs == own; }
  // True: this player's game has to tell the opponent's game to start the rematch.
  bool PlayerStartsRematch() const { return !usesNewMessages(); }

  // Actions of the player
  void Ask(RematchKind kind);  // also accepts the opponent's request for the same kind
  void Reject();               // rejects the opponent's request; in the internet lobby, any rematch
  void ReportMissingShells();  // both have agreed, but the player can't pay
  void ReportShells();

  void Receive(Message message);
  void EndByOpponent() { state = State::Over; }
  void Advance(float seconds);  // withdraws a request that times out
  bool TimedOut() const;        // the last request has timed out

private:
  bool usesNewMessages() const { return lobby == Lobby::Internet || opponentUsesNew; }
  void HandleYes(RematchKind kind, bool isRequest);
  void HandleRejection(RematchKind kind);
  void SendRejection(RematchKind kind);

  Lobby lobby;
  std::function<void(Message)> send;
  State state = State::Open;
  std::optional<RematchKind> own, theirs;
  std::set<RematchKind> rejectedHere, rejectedThere;  // kinds that this player, or the opponent, has rejected
  bool opponentUsesNew = false;
  float waited = 0;  // seconds
};
