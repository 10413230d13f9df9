// What both players have said about another match, and the messages for it. The match flow owns it; the two pages of
// results show its state and pass on what the player presses.
//
// Each lobby has its own messages. In the quick lobby a player asks for one kind of rematch, which the opponent accepts
// or rejects. In the internet lobby both accept or decline any rematch, and choose fighters anew. The opponent may be
// in the other lobby: a question is answered in the messages in which it was asked.
//
// Messages may arrive twice, as each side repeats them after a disconnection.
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
    Open,      // no question is open
    Asked,     // the opponent waits for the player's answer
    Waiting,   // the player waits for the opponent
    Agreed,    // the next match can begin
    Rejected,  // the opponent wants no match of this kind, or has withdrawn the question
    PlayerNeedsShells,
    PlayerHasShells,  // and can ask again
    OpponentNeedsShells,
    OpponentHasShells,
    Over,  // the opponent has left, or wants no rematch at all
  };

  RematchNegotiation(Lobby lobby, std::function<void(Message)> send) : lobby(lobby), send(std::move(send)) {}

  State Now() const { return state; }
  std::optional<RematchKind> Own() const { return own; }        // what the player has asked for or accepted
  std::optional<RematchKind> Theirs() const { return theirs; }  // what the opponent has
  bool MayAsk(RematchKind kind) const { return state != State::Waiting && !rejectedThere.contains(kind); }
  bool KeepsFighters() const { return own == RematchKind::SameFighters && theirs == own; }
  bool PlayerLeads() const { return !usesNewMessages(); }  // once both agree, the opponent waits to be told

  // By the player
  void Ask(RematchKind kind);  // accepts, if the opponent has asked for the same
  void Reject();               // the opponent's question; in the internet lobby, any rematch
  void LackShells();           // though both have agreed
  void HaveShells();

  void Receive(Message message);
  void EndByOpponent() { state = State::Over; }
  void Advance(float seconds);  // withdraws a question that nobody answers
  bool TimedOut() const;        // it has withdrawn the last one

private:
  bool usesNewMessages() const { return lobby == Lobby::Internet || opponentUsesNew; }
  void ReceiveYes(RematchKind kind, bool isQuestion);
  void ReceiveNo(RematchKind kind);
  void SendNo(RematchKind kind);

  Lobby lobby;
  std::function<void(Message)> send;
  State state = State::Open;
  std::optional<RematchKind> own, theirs;
  std::set<RematchKind> rejectedHere, rejectedThere;  // not to be asked for again
  bool opponentUsesNew = false;
  float waited = 0, sinceLastNo = 0;  // seconds
};
