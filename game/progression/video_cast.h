// The figures of a story video that depend on the player: the player's fighter, the boss of that fighter's adventure,
// or four fighters of one clan.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/image.h"
#include "game/foundation/character_name_id.h"

class VideoCast : public Component {
public:
  enum class Who { Own, Boss, Squids, Octopuses };
  Who who = Who::Own;
  std::vector<Ref<Image>> figures;
  std::vector<std::string> poses;  // endings of picture names; a leading "/" marks pictures of battle animations
  float pose = 0;                  // index into `poses`, animated by the video's clip

  void OnCreate() override;
  void OnFrame() override;

private:
  void Show();

  std::vector<CharacterNameID> cast;
  float shown = -1;

  SCENE_COMPONENT(VideoCast, Component)
};
SCENE_ENUM(VideoCast::Who, Own, Boss, Squids, Octopuses)
