#include "services/cloud/cloud_database.h"

#include <nlohmann/json.hpp>
#include <thread>

#include "engine/net/frames_until.h"
#include "engine/net/test_listener.h"

TEST(Cloud, OnlyRequestsRejectedAsInvalidFailPermanently) {
  struct {
    const char *status, *body;
    bool permanent;
  } answers[] = {{"200 OK", "[1, 2]", false},
                 {"200 OK", R"({"code":401,"message":"Please sign in."})", false},
                 {"400 Bad Request", R"({"error":"This can't be right."})", true},
                 {"401 Unauthorized", R"({"error":"Please sign in."})", false},
                 {"403 Forbidden", "<html>Welcome to the hotel! Room number?</html>", false},
                 {"404 Not Found", R"({"message":"no route"})", false},
                 {"429 Too Many Requests", R"({"error":"Not so fast."})", false}};
  for (auto& answer : answers) {
    Listener server;
    Cloud().address = server.Url("");
    std::thread answering([&] {
      const int link = server.Accept();
      ReadUntil(link, "\r\n\r\n");
      const std::string body = answer.body;
      const std::string whole = std::string("HTTP/1.1 ") + answer.status +
                                "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
      send(link, whole.data(), whole.size(), 0);
      close(link);
    });
    std::optional<CloudError> received;
    CallCloud("GET", "/record/users/coral", nullptr, [&](const auto&, const CloudError& error) { received = error; });
    EXPECT_TRUE(FramesUntil([&] { return received.has_value(); }));
    answering.join();
    ASSERT_TRUE(received);
    EXPECT_FALSE(received->empty());
    EXPECT_EQ(received->permanent, answer.permanent) << answer.status;
  }
}
