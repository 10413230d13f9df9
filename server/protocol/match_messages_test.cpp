#include "server/protocol/match_messages.h"

#include <gtest/gtest.h>

#include "server/protocol/message_length.h"

namespace {

std::string Long(std::string text, std::string_view part, const char* end) {
  while (text.size() < LongestMessage - 100) text += part;
  return text + end;
}

TEST(MatchMessages, OversizedMessagesAreRejected) {  // parsing a huge message would delay all matches
  EXPECT_TRUE(ReadMatchMessage(R"({"msg_id":215})"));
  EXPECT_TRUE(ReadMatchMessage(Long(R"({"msg_id":201,"data":{"switchers":[1)", ",7", "]}}")))
      << "the profile of a player who owns a lot";
  EXPECT_FALSE(ReadMatchMessage(Long(R"({"msg_id":201)", R"(,"a":1)", "}")));
  EXPECT_FALSE(ReadMatchMessage(Long(R"({"msg_id":214,"innerRing1":[1)", ",1", "]}")));
  EXPECT_FALSE(ReadMatchMessage(Long(R"({"msg_id":215,"a":[1)", ",1", "]}")));
}

}  // namespace
