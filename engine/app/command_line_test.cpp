#include "engine/app/command_line.h"

#include <gmock/gmock.h>

#include <stdexcept>

TEST(CommandLine, SwitchesTakeTheirValueAfterASpaceOrEqualsSign) {
  CommandLine line;
  std::string scene;
  float seconds = 0;
  bool mute = false;
  line.Add("--scene", "NAME", "starts there", scene);
  line.Add("--at", "SECONDS", "when", seconds);
  line.Add("--mute", "no sound", mute);
  EXPECT_EQ(line.Read(std::array{"--scene", "Gallery", "vorlank://x", "--at=1.5", "--mute"}),
            std::vector<std::string>{"vorlank://x"});
  EXPECT_EQ(scene, "Gallery");
  EXPECT_EQ(seconds, 1.5f);
  EXPECT_TRUE(mute);
  for (auto word : {"--scen", "--scene", "--at=soon"})
    EXPECT_THROW(line.Read(std::array{word}), std::invalid_argument) << word;
}
