// The match that is being set up or played. Menus and lobbies write it before they load a battle; battles, results and
// records read it. Nothing here is saved.
#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/core/hook.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/game_mode.h"

class Occasion;

struct CharacterInfo {
  CharacterNameID ID{};
  CharacterClan clan{};
  std::string jsonID;  // "Ika_6"
  int number = 0;      // within its clan
};

// By which rules the match is played, and why. A mode alone is an ordinary battle; whoever starts another kind names
// its `Occasion`, too. Both hold for the same battle again, until something else is started.
//   Character_GlobalInfo::gameMode = GameMode::QUICK_PLAY;
//   Character_GlobalInfo::gameMode = {GameMode::QUICK_PLAY, &duel};
class ChosenBattle {
public:
  struct Choice {
    GameMode mode = GameMode::NA;
    const Occasion* occasion = nullptr;  // null: the mode's own
  };

  void operator=(GameMode mode) { chosen = Choice{mode}; }
  void operator=(Choice next) { chosen = next; }
  void GoOnAs(GameMode mode) { chosen->mode = mode; }  // the same battle, by other rules
  operator GameMode() const { return chosen.value.mode; }
  Choice Chosen() const { return chosen.value; }

private:
  Global<Choice> chosen{};
};

class Character_GlobalInfo : public Component {  // on a node, it keeps that node across scenes
public:
  static inline ChosenBattle gameMode;
  static inline Global<int> gameDuration{99};      // seconds on the clock; -1: no limit
  static inline Global<bool> battleStands{false};  // a match is played or its end is shown
  static inline Global<bool> modelTest{false};     // the match in one house is today's, not the classic one
  // Both sides were filled; the battle's own choice holds until then.
  static inline Global<bool> charactersInitiated{false};

  // Who is met, and where
  enum class OnlineOpponent { None, Computer, Person };
  static inline Global<OnlineOpponent> onlineOpponent{OnlineOpponent::None};  // the lobby says who takes the other side
  static inline Hook<bool()> playsInHouse;                                    // two devices play, or are about to
  static inline Hook<void(const std::string& nextScene)> leaveHouse;          // and open that scene
  static inline Global<bool> isOfflineMode{false};
  static inline Global<bool> isCryptoZORPMode{false};  // the partner platform's lobby is open
  static inline Global<bool> isVOSKMode{false};        // a league match, opened by a link
  static inline Global<std::string> VOSKMatchID, VOSKplayerID;
  static void LeaveLeague();

  // For the page of results
  static inline Global<int> prevHighScore{0};             // before this match: of the stage, online the player's own
  static inline Global<bool> inkProcessFull{false};       // this match has filled the stage's meter
  static inline Global<bool> firstTimePassPuzzle{false};  // it has solved a puzzle that wasn't solved before
  static inline Global<bool> hackCreditsStartMusic{true};

  static int stage_CurrentLevel();
  static void SetStage_CurrentLevel(int stage);  // kept within 1 to 12

  // Main and opponent: who plays here, and whom against. On screen each may stand on either side. They are called left
  // and right where two people choose side by side.
  static void SetLeftPlayer(CharacterNameID nameID);
  static void SetRightPlayer(CharacterNameID nameID);
  static void SetMainPlayer(CharacterNameID nameID) { SetLeftPlayer(nameID); }
  static void SetOpponentPlayer(CharacterNameID nameID) { SetRightPlayer(nameID); }
  static CharacterInfo GetLeftPlayer();
  static CharacterInfo GetRightPlayer();
  static CharacterInfo GetMainPlayer() { return GetLeftPlayer(); }
  static CharacterInfo GetOpponentPlayer() { return GetRightPlayer(); }
  static void SetCharacterInfo(CharacterInfo& info, CharacterNameID nameID);
  static void CheckCharactersInit();

  static CharacterClan GetClan(CharacterNameID id);
  static std::string ToString(CharacterClan clan);  // "Ika_"

  static bool IsAdventureMode() { return IsAdventure(gameMode); }
  static bool IsAdventureMode(GameMode mode) { return IsAdventure(mode); }
  static bool IsOnline() { return ::IsOnline(gameMode); }
  static bool TwoPlayHere() { return gameMode == GameMode::PVP_LOCAL && !AgainstPerson(); }       // on one device
  static bool PlaysForGems() { return isCryptoZORPMode && gameMode == GameMode::PVP_NETWORKED; }  // not friends
  static bool AgainstPerson() { return onlineOpponent.value == OnlineOpponent::Person; }
  static bool MeetsOpponent() { return playsInHouse() || onlineOpponent.value != OnlineOpponent::None; }  // who waits
  static bool OpponentIsElsewhere() { return IsOnline() || AgainstPerson(); }  // or a computer that passes for one
  static bool IsFirstBossFightMatch();
  static int GetAdventurePearlRewardsCount_Normal(int score);
  static int GetAdventurePearlRewardsCount_Ex(int score);

  void OnCreate() override;

  SCENE_COMPONENT(Character_GlobalInfo, Component)
};
