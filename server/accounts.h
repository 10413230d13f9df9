// Who plays: accounts with their passwords, and the sessions in which they are signed in. Safe to use from any thread.
// One account serves both the player's record and the game server. Its name, often an e-mail address, is the player's
// own affair: others know the account by its id. Names are kept in small letters. Beside each player stands a computer
// account, "AI_" and the player's id, which only that player can use.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "server/allowance.h"
#include "server/secrets.h"

struct ServerLimits;

namespace Backend {

class Database;
class Sqlite;
struct Price;

constexpr size_t LongestPassword = 18;  // letters, of one that is chosen now

struct Account {
  std::string name;      // e-mail address, or the id that a sign-in without password came with
  std::string id;        // names its record, "users/ID/...", and the player to others
  std::string provider;  // "password" or "identity"
  std::string display, photo;
  std::string password;  // hashed; none for an identity
  int64_t size = 0;      // bytes of its record; below 0: not measured yet
};

enum class Role { Record, Game, Partner };  // a session opens one door only

class Accounts {
public:
  Accounts(Database& database, const Secrets::Key& key, const ServerLimits& limits);

  // All of these refuse with what to tell the player. `caller` is the address whose limits count.
  Account Create(const std::string& name, const std::string& password, const std::string& caller);
  // `earlier` is the token of a session that this device had, if any.
  Account SignIn(const std::string& name, const std::string& password, const std::string& caller,
                 const std::string& earlier = "");
  void SetProfile(const Account& account, const std::string& display, const std::string& photo);

  // Sign-in by choosing a name instead of a password. The device's own secret keeps the same name on another apart.
  struct Identity {
    std::string userId, token;
  };
  Identity Identify(const std::string& device, const std::string& name);
  Account SignInAs(const std::string& token, const std::string& caller);  // creates the account if it is new

  // The game server's door: the players above, and their computer accounts. Others know them by the id.
  Account EnterGame(const std::string& name, const std::string& password, const std::string& caller,
                    const std::string& earlier = "");
  std::string GamePassword(const Account& account) const;     // of an account without a password of its own
  std::string ComputerPassword(const Account& player) const;  // another one with each password of the player

  // Of the calls above. Some check a password, if the account has one, or make one.
  Price PriceOfSignIn(const std::string& name, const std::string& caller, const std::string& earlier = "");
  Price PriceOfSignUp(const std::string& name, const std::string& caller);
  Price PriceOfSignInAs(const std::string& token, const std::string& caller);

  std::string ResetCode(std::string& name);  // valid once and for an hour; `name` becomes as the account has it
  void CountMail(const std::string& name);   // refuses when there were enough
  void Reset(const std::string& code, const std::string& password, const std::string& caller);

  std::string StartSession(const Account& account, Role role, const std::string& caller);
  std::optional<std::string> SessionName(const std::string& token, Role role);
  Account SessionAccount(const std::string& token);  // of a record session; refuses when it has ended
  void EndSessions(const std::vector<std::string>& tokens);

  std::function<void(const std::string& id)> onSessionsEnded;  // of this player; set before the first call

private:
  struct Guesser {
    std::string place;  // the account with his device or his address: its guesses there are counted by themselves
    std::string line;   // the account with his address: however many sign in there, they wait as one
    bool isKnown;       // the account has signed in there before
  };
  std::optional<Account> Ask(const char* sql, const std::string& value);
  std::optional<Account> Find(const std::string& name);
  std::optional<Account> FindById(const std::string& id);
  Account Get(const std::string& name);
  bool Add(const Account& account);         // false: there is one with this name
  bool IsJustMade(const Account& account);  // and has nothing yet
  void EndAllKeys(Sqlite& write, const Account& account);
  // Refuses who guesses too much. Wrong passwords count for the account and for the caller. Where the account has
  // signed in before, and on a device that has, only its own count, so that nobody is shut out by others' guesses.
  // Whoever has just chosen a new password may be anywhere, also beside a guesser: for a while many more are tried.
  void CheckPassword(const Account& account, const std::string& password, const std::string& caller,
                     const std::string& earlier);
  // Whoever never heard that it worked does it again with the same password, which is tried as at a login.
  bool IsSaidAgain(const Account& account, const std::string& password, const std::string& caller);
  Guesser WhoGuesses(const Account& account, const std::string& caller, const std::string& earlier);

  Database& database;
  const Secrets::Key& key;
  Allowances guessesHere, guessesAtAccount, guessesOfCaller, newAccounts, mails;
  Allowances quickSignIns{10, TenMinutes};  // into each account at one address, with any password
  Allowances newPasswords{1, TenMinutes};   // of each account: less than one is left while it is new
  Allowances guessesAtNew;                  // besides all others, of all together at one account
};

bool IsComputer(const std::string& name);
std::string ComputerOf(const std::string& playerId);

}  // namespace Backend
