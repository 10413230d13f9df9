#include "server/accounts.h"

#include <algorithm>
#include <chrono>

#include "server/database.h"
#include "server/refusal.h"

namespace Backend {

namespace {

constexpr std::string_view ComputerMark = "AI_";
constexpr int IdentityValid = 600, ResetValid = 3600;

std::string SmallLetters(std::string name) {
  for (char& c : name)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return name;
}

std::string CleanName(const std::string& name) {
  bool odd = std::ranges::any_of(name, [](unsigned char c) { return c <= ' ' || c == 127; });
  if (name.empty() || name.size() > 100 || odd) throw Refusal(400, "This can't be the name of an account.");
  return SmallLetters(name);
}

void CheckNewPassword(const std::string& password) {
  if (password.size() < 5) throw Refusal(400, "A password needs 5 characters or more.");
  if (password.size() > 200) throw Refusal(400, "This password is too long.");
}

std::string CleanText(std::string text, size_t longest) {
  if (text.size() > longest) throw Refusal(400, "This text is too long.");
  return text;
}

int64_t Now() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

const char* Text(Role role) { return role == Role::Record ? "record" : "game"; }

}  // namespace

bool IsComputer(const std::string& name) { return name.starts_with(ComputerMark); }
std::string ComputerOf(const std::string& playerId) { return std::string(ComputerMark) + playerId; }

template <class... Values> std::optional<Accounts::Known> Accounts::Ask(const char* sql, const Values&... values) {
  return database.Read([&](Sqlite& read) -> std::optional<Known> {
    auto rows = read.Ask(sql, values...);
    if (!rows.Next()) return {};
    return Known{{rows.Text(0), rows.Text(1), rows.Text(2), rows.Text(3), rows.Text(4)}, rows.Text(5)};
  });
}

std::optional<Accounts::Known> Accounts::Find(const std::string& name) {
  return Ask("SELECT name, id, provider, display, photo, password FROM account WHERE name = ?", SmallLetters(name));
}

std::optional<Accounts::Known> Accounts::FindById(const std::string& id) {
  return Ask("SELECT name, id, provider, display, photo, password FROM account WHERE id = ?", id);
}

Accounts::Known Accounts::Get(const std::string& name) {
  if (auto known = Find(name)) return *known;
  throw Refusal(404, "There is no account with this name.");
}

void Accounts::Add(const Known& account) {
  database.Change([&](Sqlite& write) {
    int added = write.Do(
        "INSERT OR IGNORE INTO account(name, id, provider, password, display, photo, created)"
        " VALUES(?, ?, ?, ?, ?, ?, ?)",
        account.name, account.id, account.provider, account.password, account.display, account.photo, Now());
    if (!added) throw Refusal(409, "There is an account with this name already.");
  });
}

Account Accounts::Create(const std::string& name, const std::string& password, const std::string& display) {
  CheckNewPassword(password);
  Known account{{CleanName(name), Secrets::RandomText(28), "password", CleanText(display, 200), ""}, ""};
  if (Find(account.name)) throw Refusal(409, "There is an account with this name already.");
  account.password = Secrets::HashPassword(password);
  Add(account);
  return account;
}

Account Accounts::SignIn(const std::string& name, const std::string& password) {
  Known account = Get(name);
  if (account.password.empty() || !Secrets::IsPassword(password, account.password))
    throw Refusal(401, "The password is wrong.");
  return account;
}

void Accounts::SetProfile(const Account& account, const std::string& display, const std::string& photo) {
  database.Change([&](Sqlite& write) {
    write.Do("UPDATE account SET display = ?, photo = ? WHERE name = ?", CleanText(display, 200), CleanText(photo, 500),
             account.name);
  });
}

std::string Accounts::Identify(const std::string& device, const std::string& name, std::string& userId) {
  if (device.size() < 16 || device.size() > 200) throw Refusal(400, "A device's secret has 16 to 200 characters.");
  if (name.empty()) throw Refusal(400, "Choose a name.");
  userId = SmallLetters(key.Derive("identity", device + '\0' + CleanText(name, 60))).substr(0, 24);
  return key.Seal("identity", userId + ' ' + name, IdentityValid);
}

Account Accounts::SignInAs(const std::string& identity) {
  std::string opened = key.Open("identity", identity);
  if (opened.empty()) throw Refusal(401, "This sign-in is too old. Please sign in again.");
  size_t blank = opened.find(' ');
  std::string name = opened.substr(0, blank);
  if (auto known = Find(name)) return *known;
  Known account{{name, Secrets::RandomText(28), "identity", opened.substr(blank + 1), ""}, ""};
  Add(account);
  return account;
}

std::string Accounts::EnterGame(const std::string& name, const std::string& password) {
  if (IsComputer(name)) {
    std::string owner = name.substr(ComputerMark.size());
    auto player = FindById(owner);
    if (!player) player = Find(owner);
    if (player && Secrets::Equal(password, ComputerPassword(player->id))) return ComputerOf(player->id);
  }
  Known account = Get(name);
  if (account.password.empty()) {
    if (!Secrets::Equal(password, GamePassword(account))) throw Refusal(401, "The password is wrong.");
  } else if (!Secrets::IsPassword(password, account.password)) {
    throw Refusal(401, "The password is wrong.");
  }
  return account.id;
}

std::string Accounts::GamePassword(const Account& account) const {
  return account.provider == "identity" ? key.Derive("game", account.name) : "";
}

std::string Accounts::ComputerPassword(const std::string& id) const { return key.Derive("computer", id); }

std::string Accounts::ResetCode(const std::string& name) {
  auto account = Find(name);
  if (!account || account->password.empty()) throw Refusal(404, "Nobody has signed up with this address.");
  return key.Seal("reset", account->name + ' ' + Secrets::Fingerprint(account->password), ResetValid);
}

void Accounts::Reset(const std::string& code, const std::string& password) {
  std::string opened = key.Open("reset", code);
  auto account = Find(opened.substr(0, opened.find(' ')));
  const Refusal used(401, "This link has been used or is too old. Please ask for a new one.");
  if (!account || opened != account->name + ' ' + Secrets::Fingerprint(account->password)) throw used;
  CheckNewPassword(password);
  std::string hash = Secrets::HashPassword(password);
  database.Change([&](Sqlite& write) {
    if (!write.Do("UPDATE account SET password = ? WHERE name = ? AND password = ?", hash, account->name,
                  account->password))
      throw used;
    for (const std::string& name : {account->name, account->id, ComputerOf(account->id)})
      write.Do("DELETE FROM session WHERE name = ?", name);
  });
}

std::string Accounts::StartSession(const std::string& name, Role role) {
  std::string token = Secrets::RandomText(43);
  database.Change([&](Sqlite& write) {
    write.Do("INSERT INTO session VALUES(?, ?, ?, ?)", Secrets::Fingerprint(token), name, Text(role), Now());
    // Ten devices are enough for anyone; the oldest has to sign in again.
    write.Do(
        "DELETE FROM session WHERE name = ?1 AND role = ?2 AND created < (SELECT created FROM session"
        " WHERE name = ?1 AND role = ?2 ORDER BY created DESC LIMIT 1 OFFSET 9)",
        name, Text(role));
  });
  return token;
}

std::optional<std::string> Accounts::SessionName(const std::string& token, Role role) {
  return database.Read([&](Sqlite& read) -> std::optional<std::string> {
    auto rows =
        read.Ask("SELECT name FROM session WHERE token = ? AND role = ?", Secrets::Fingerprint(token), Text(role));
    if (!rows.Next()) return {};
    return rows.Text(0);
  });
}

Account Accounts::SessionAccount(const std::string& token) {
  if (auto name = SessionName(token, Role::Record)) return Get(*name);
  throw Refusal(401, "Please sign in again.");
}

void Accounts::EndSession(const std::string& token) {
  database.Change([&](Sqlite& write) { write.Do("DELETE FROM session WHERE token = ?", Secrets::Fingerprint(token)); });
}

}  // namespace Backend
