// Battle enhancers and revenge supers: their kinds and the states they go through in a match.
#pragma once

namespace Model {

enum class BattleEnhancerType {
  NA = 0,
  Rebound_Stopper = 1,
  Rapid_Rainbow = 2,
  Stun_Enhancer = 3,
  Disposal_Metre_Gainer = 4,
  Super_Metre_Sealer = 5,
  Stun_Break_Disabler = 6,
};

enum class BattleEnhancerState { Ready = 0, Activated = 1, Expired = 2 };

enum class RevengeSuperEventState { NA = 0, Available = 1, Loaded = 2, Animating = 3, Fired = 4 };

}  // namespace Model
