#include "game/battle_model/model/model_events.h"

#include "engine/core/global.h"

namespace Model {

Model_Events& Model_Events::Instance() {
  static Global<Model_Events> hub;
  return *hub;
}

}  // namespace Model
