// What public online matches are played for: the levels, each with its stake, its prize and the wins that open it.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/battle_model/model/game_result.h"
#include "game/foundation/item_ids.h"
#include "game/foundation/of_player.h"

struct WagerData {
  int m_Level = 1;
  int m_minWins = 0;  // in public matches
  int m_wager = 0, m_price = 0;
  Currency m_currency = Currency::PEARL;

  bool IsOpen() const;
  int Stake() const;  // what this player pays: less with the looks that lower it, except in gems
  bool HasUserGotEnoughCurrency() const;
  void OfferCurrency(std::function<void()> refused = {}) const;  // to who hasn't
};

class PublicWagerData {
public:
  static inline OfPlayer<int> selectedWagerLevel{0}, lastWager{0}, lastPrize{0};
  static inline OfPlayer<bool> wasProtected{false};  // the stake of the last match that was lost
  static inline OfPlayer<bool> staysChosen{false};   // in the next lobby, which goes on looking

  static const std::vector<WagerData>& Init();            // the levels for pearls and shells
  static const std::vector<WagerData>& InitCryptoMode();  // those for gems
  static const std::vector<WagerData>& Levels();          // of the two, what one plays for now
  static int GetWagerCount() { return int(Levels().size()); }
  static const WagerData& GetDataByLevel(int level);  // the first one when there is none
  static const WagerData& GetSelectedWagerData() { return GetDataByLevel(selectedWagerLevel); }
  static int HighestOpenLevel();
  static void ChoosePayable();  // the chosen level, or the highest one below it that the player can pay

  // Around a match of that kind, with the bonuses that the player owns.
  static void RemoveWagerFromLocalUser();
  static std::string LostByLeaving();  // a sentence; empty when nothing is at stake
  static void ProtectWagerWhenLose();
  static void AddWinPriceToLocalUser();
  static int Brought(Model::GameResult result);  // what came into the purse at its end; a lost stake is below 0
  static bool GemsAreStaked();
  static std::string TakePool();  // of gems: the opponent has left it to him. A sentence
  static void ReturnWager();      // nobody won
  static void AbandonWager();     // nothing of it comes back in a later match
};
