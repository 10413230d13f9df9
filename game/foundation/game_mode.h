// The kinds of match. Chosen by the menus before a battle is loaded, stored and sent as numbers.
#pragma once
#include "engine/core/names.h"

enum class GameMode {
  NA = 0,
  ADVENTURE_NORMAL = 1,
  ADVENTURE_BOSS_AFTER_RESSURECTION = 2,
  ADVENTURE_PUZZLE = 3,
  ADVENTURE_EXTREME = 4,
  PVP_LOCAL = 5,
  PVP_NETWORKED = 6,
  PVP_LAN = 7,
  QUICK_PLAY = 8,
  TUTORIAL = 9,
  PVP_PRIVATE_NETWORKED = 10,
};
SCENE_ENUM(GameMode, NA, ADVENTURE_NORMAL, ADVENTURE_BOSS_AFTER_RESSURECTION, ADVENTURE_PUZZLE, ADVENTURE_EXTREME,
           PVP_LOCAL, PVP_NETWORKED, PVP_LAN, QUICK_PLAY, TUTORIAL, PVP_PRIVATE_NETWORKED)

constexpr bool IsAdventure(GameMode mode) {
  return mode >= GameMode::ADVENTURE_NORMAL && mode <= GameMode::ADVENTURE_EXTREME;
}
constexpr bool IsAdventureBattle(GameMode mode) {  // against the fighter of a stage, also when it comes back
  return mode == GameMode::ADVENTURE_NORMAL || mode == GameMode::ADVENTURE_BOSS_AFTER_RESSURECTION;
}
constexpr bool IsOnline(GameMode mode) {
  return mode == GameMode::PVP_NETWORKED || mode == GameMode::PVP_PRIVATE_NETWORKED;
}
