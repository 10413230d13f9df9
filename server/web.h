// What a web call brings and gets back, and the table that says who answers it.
#pragma once
#include <exception>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "server/record.h"

namespace Backend {

struct WebRequest {
  std::string method, path;                    // "GET", "/record/users/ID/items": decoded, without the query
  std::map<std::string, std::string> query;    // decoded
  std::map<std::string, std::string> headers;  // names in small letters
  std::string body;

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

struct Route {
  std::string method, path;                              // a path that ends in "/" answers for all below it too
  std::function<void(const WebRequest&, Reply)> answer;  // may throw a Refusal
  bool slow = false;                                     // checks or makes a password
};

WebAnswer Refused(int status, const std::string& why);
WebAnswer Failed(std::exception_ptr error);  // a Refusal says why; anything else goes to the log

// A route whose answer is there at once.
Route Simple(std::string method, std::string path, std::function<WebAnswer(const WebRequest&)> answer,
             bool slow = false);

std::string UtcNow(const char* pattern);  // as strftime writes it, up to 60 characters

// Reads a member, and refuses when it is missing or of another type.
std::string TextOf(const Json& body, const char* name);
int IntegerOf(const Json& body, const char* name);

std::string DecodeUrl(std::string_view text, bool plusIsBlank);
std::map<std::string, std::string> ParseForm(std::string_view text);  // "name=value&...", as in queries
Json ParseJson(std::string_view text);  // refuses broken JSON, and nesting deeper than any of ours

}  // namespace Backend
