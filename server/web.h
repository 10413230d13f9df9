// What a web call brings and gets back, and the table that says who answers it.
#pragma once
#include <exception>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "server/record.h"

namespace Backend {

struct Account;

struct WebRequest {
  std::string method, path;                    // "GET", "/record/users/ID/items": decoded, without the query
  std::string query;                           // as it came: it is read for the route that asks
  std::map<std::string, std::string> headers;  // names in small letters
  std::string body;
  std::string caller;  // whose limits it counts for

  std::string Header(const std::string& name) const;
  std::string Query(const std::string& name) const;
  std::string Token() const;  // of "Authorization: Bearer TOKEN"
  Json Body() const;          // refuses what is no JSON object
};

struct WebAnswer {
  int status = 200;
  std::string body;
  std::string type = "application/json";
};

using Reply = std::function<void(WebAnswer)>;  // exactly once, from any thread

// What a call is known to cost. Calls of one kind don't wait for those of another.
enum class Cost {
  Little,         // counts as `Much` for who has taken much of the server's time lately
  Much,           // large records, leaderboards
  Password,       // hashes one, for somebody new at this place
  KnownPassword,  // for who has signed in there before
  PasswordAgain,  // for who does so again and again
};

struct Price {
  Cost cost = Cost::Little;
  std::string account;  // into which this call signs in: however many do, they are one at their address
};

struct Route {
  std::string method, path;  // a path that ends in "/" answers for all below it too
  std::function<void(const Account& player, const WebRequest&, Reply)> answer;  // may throw a Refusal
  bool open = false;                                                            // to everyone: `player` is nobody
  std::function<Price(const Account& player, const WebRequest&)> price;         // none: little
  // Bodies of so many bytes, of those who have signed in; may refuse one before it is read. None: takes no long ones.
  std::function<void(const Account& player, size_t length)> takesLong;
};

// Routes are made by `Open` and `Signed`. Whoever has not signed in gets no further than the door of a signed one. What
// signs in or hashes a password goes through `Slow` as well, what may take long through `Large`, which asks whether it
// will.
Route Open(std::string method, std::string path, std::function<WebAnswer(const WebRequest&)> answer);
template <class Answer> Route Signed(std::string method, std::string path, Answer answer) {
  if constexpr (std::is_invocable_v<Answer, const Account&, const WebRequest&, Reply>) {  // answers when it is ready
    return {std::move(method), std::move(path), std::move(answer)};
  } else {
    return {std::move(method), std::move(path),
            [answer = std::move(answer)](const Account& player, const WebRequest& request, const Reply& reply) {
              reply(answer(player, request));
            }};
  }
}
Route Slow(Route route, std::function<Price(const WebRequest&)> price = [](auto&) { return Price{Cost::Password}; });
template <class IsMuch> Route Large(Route route, IsMuch isMuch) {
  route.price = [isMuch = std::move(isMuch)](const Account& player, const WebRequest& request) {
    return Price{isMuch(player, request) ? Cost::Much : Cost::Little};
  };
  return route;
}

WebAnswer ToWeb(const Json& json, int status = 200);
WebAnswer Refused(int status, const std::string& why);

// Routes to which players show the same key, and which say no in the same way.
struct WebApi {
  std::vector<Route> routes;
  std::function<Account(const WebRequest&)> player;  // who asks; refuses strangers
  WebAnswer (*refuse)(int status, const std::string& why) = Refused;
};

// A Refusal says why; anything else goes to the log.
WebAnswer Failed(std::exception_ptr error, WebAnswer (*refuse)(int status, const std::string& why) = Refused);

std::string UtcNow(const char* pattern);  // as strftime writes it, up to 60 characters

// Reads a member, and refuses when it is missing or of another type.
std::string TextOf(const Json& body, const char* name);
std::string TextIfThere(const Json& body, const char* name);  // or ""
int IntegerOf(const Json& body, const char* name);

std::string DecodeUrl(std::string_view text, bool plusIsBlank);
std::map<std::string, std::string> ParseForm(std::string_view text);  // "name=value&...", as in queries; refuses many

// All that comes from outside is read by these two, which refuse nesting deeper than any of ours.
Json ParseJson(std::string_view text);  // refuses what is no JSON
Json JsonIn(std::string_view text);     // "discarded" when it is none

}  // namespace Backend
