// Finds an opponent: looks through the game server's rooms, joins the one that fits best, or opens one and waits.
#pragma once
#include "game/network/nf_client_user.h"

#include "engine/core/component.h"
#include "engine/core/global.h"

class MVCNetworkManager : public Component {
public:
  static constexpr int IDEAL_PP_DELTA = 100;  // players this far apart in points are of the same skill
  static constexpr const char* PinOfNobody = "hqslnetIayxqlckdg";

  static MVCNetworkManager* Instance();                               // null outside the lobby
  static inline Global<Event<bool>> OnMatchButtonInteractableChange;  // false: a search has begun

  float joinMatchTimeout = 0;           // seconds in which whoever joined must hear from the host; 0: nobody waits
  std::string HostPrivateMatchVOSKPin;  // a league match: both players bring this one
  bool HostPrivateMatchVOSK = false;

  void StartAutoPlayGame(bool anySkill, bool hostingPrivateMatch, const std::string& privateMatchPin);
  bool JoinPrivateMatch() const { return !PrivateMatchPin.empty(); }
  bool HostPrivateMatch() const { return hostPrivateMatch; }

  struct Wish {
    std::string user;  // who looks
    int points = 0;
    bool anySkill = false;
    std::string pin;  // of a private room
    int wager = -1;   // in the partner platform's lobby: only rooms of that bet
  };
  static std::optional<NFRoom> FindBestFitRoom(const std::vector<NFRoom>& rooms, const Wish& wish);
  static std::optional<RoomExtraData> TryGetExtraData(const NFRoom& room);

private:
  void SearchRooms();
  void OnRooms(const NFResponseRoomList& answer);
  void JoinNFRoom(const NFRoom& room);
  void StartHostPrivateRoom(const std::vector<NFRoom>& rooms);
  void StartHostVOSKPrivateRoom(const std::vector<NFRoom>& rooms);
  void CreatePublicRoom();
  void LookAtOlderRooms();
  Wish OwnWish() const;
  void CreateNFPrivateRoom(const std::string& pin);
  void CreateRoom(int bet, const RoomExtraData& about, std::function<void()> onDone);
  void TryDeleteRoomThenAction(std::function<void()> action);

  bool autoplayStarted = false, hostPrivateMatch = false, AnySkill = false;
  std::string PrivateMatchPin;

  SCENE_COMPONENT(MVCNetworkManager, Component)
};
