// What the server answers when it won't do something: thrown anywhere, told to the one who asked.
#pragma once
#include <stdexcept>
#include <string>

namespace Backend {

struct Refusal : std::runtime_error {
  int status;  // as in HTTP: 400 can't be right, 401 not signed in, 403 not yours, 404 no such thing, 409 taken
  Refusal(int status, const std::string& why) : std::runtime_error(why), status(status) {}
};

}  // namespace Backend
