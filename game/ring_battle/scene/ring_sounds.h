// What only the classic battle sounds like: shots on their long way, bridges and iron.
#pragma once
#include <map>

#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "game/ring_battle/rules/target_ball_parent.h"

class AudioSource;
namespace Model {
struct RingPop;
}

class RingSounds : public Component {
public:
  Ref<Clip> flight;                     // as long as the longest way: it ends with the shot
  std::vector<Ref<Clip>> bridge, iron;  // a jump to the next ring and to the third; blow by blow

  void OnCreate() override;
  void OnFrame() override;

private:
  void OnShot(const Model::TargetBall_Parent& shot);
  void OnPop(const Model::RingPop& pop);

  std::map<int, Ref<AudioSource>> flying;  // by the numbers of the shots

  SCENE_COMPONENT(RingSounds, Component)
};
