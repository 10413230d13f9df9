// What public online matches are played for: the levels, each with its stake, its prize and the wins that open it.
// A match takes its stake at the start. From then on that lies on the table, which the player's record keeps, until it
// is known who has won: the match can break off before that, and the game end.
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

  bool IsForGems() const { return m_currency == Currency::CRYPTO_CURRENCY; }  // a partner takes and pays them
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

  // The table, around a match of that kind; with the bonuses that the player owns.
  static void RemoveWagerFromLocalUser();  // from the purse onto it
  static std::string LostByLeaving();      // a sentence; empty when nothing lies there
  static bool GemsAreStaked();

  // Each of these clears it.
  static void AddWinPriceToLocalUser();
  static void ProtectWagerWhenLose();  // it is lost, or by chance comes back
  static void ReturnWager();           // nobody won
  static void AbandonWager();          // nothing of it comes back
  static std::string TakePool();       // the opponent left, and the gems of both are the player's: a sentence

  static int Brought(Model::GameResult result);  // what came into the purse at its end; a lost stake is below 0
};
