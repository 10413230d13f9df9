// Puppets of a film who depend on the player: the own fighter, the boss of its adventure, or a clan's best four.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/image.h"
#include "game/foundation/character_name_id.h"

class FilmCast : public Component {
public:
  enum class Who { Own, Boss, Squids, Octopuses };
  Who who = Who::Own;
  std::vector<Ref<Image>> puppets;
  std::vector<std::string> poses;  // how their pictures' names end; a "/" begins a frame of a battle
  float pose = 0;                  // which of them; the film's clip changes it

  void OnCreate() override;
  void OnFrame() override;

private:
  void Show();

  std::vector<CharacterNameID> cast;
  float shown = -1;

  SCENE_COMPONENT(FilmCast, Component)
};
SCENE_ENUM(FilmCast::Who, Own, Boss, Squids, Octopuses)
