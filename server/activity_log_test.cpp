// What an operator reads in the log.
#include <mutex>

#include "engine/core/log.h"
#include "server/test_server.h"

namespace {

using testing::AnyOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class ActivityLogTest : public ServerTest {
public:
  bool IsLogged(const std::string& line) {
    return FramesUntil([&] {
      std::lock_guard lock(mutex);
      return std::ranges::find(lines, line) != lines.end();
    });
  }
  std::mutex mutex;
  std::vector<std::string> lines;
  const LogListener listener{[this](LogLevel, const std::string& text) {
    std::lock_guard lock(mutex);
    lines.push_back(text);
  }};
};

TEST_F(ActivityLogTest, TheLogShowsConnectionsMatchesAndRefusals) {
  auto ann = NewPlayer("ann"), bob = NewPlayer("bob");
  EXPECT_TRUE(IsLogged("ann is online"));
  bob->Call("POST", "/record/users/" + bob->id, {{"settings/userName", "B\x1b[1m\nob"}});
  bob->Join(ann->Host());
  BeginFight(*ann, *bob);
  EXPECT_TRUE(IsLogged("ann fights B [1m ob")) << "control characters in a name can't forge a line";
  bob->Call("DELETE", "/room");
  EXPECT_TRUE(IsLogged("ann against B [1m ob has ended: B [1m ob left"));
  bob->link.Close();
  EXPECT_TRUE(IsLogged("B [1m ob is offline"));
  auto bot = NewPlayer();
  bot->Login("AI_" + ann->name, ann->botPassword);
  const Json room = ann->Host();
  bot->Join(room);
  EXPECT_TRUE(IsLogged("ann fights the computer"));
  ann->Call("POST", "/fighting", {{"data", "0"}, {"room", room["room"]}});
  EXPECT_TRUE(IsLogged("the computer has beaten ann"));

  auto eve = NewPlayer();
  eve->SignUp("eve@example.org", "a secret");
  eve->Call("PUT", "/account", {{"displayName", "Eve"}, {"photoUrl", ""}});
  eve->Call("POST", "/accounts/signin", {{"email", "eve@example.org"}, {"password", "another"}});
  EXPECT_TRUE(IsLogged("Eve was refused: The password is wrong."));
  for (int i = 0; i < 50; i++) eve->Call("POST", "/accounts/signin", {{"email", "none"}, {"password", "another"}});
  const std::lock_guard lock(mutex);
  EXPECT_LT(std::ranges::count(lines, "Somebody without an account was refused: There is no account with this name."),
            40);
  EXPECT_THAT(lines, Not(Contains(AnyOf(HasSubstr("example.org"), HasSubstr("another"), HasSubstr("127.0.0.1")))));
}

}  // namespace
