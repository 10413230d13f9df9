// The bot of quick play and practice. It is kept across scenes until the menus remove it.
#pragma once
#include "game/battle_model/controls/mvc_bot_base.h"

class QuickPlayAiSettings {
public:
  static inline Global<Ref<MVC_Bot_Base>> quickPlayBot;

  static void SetupQuickPlayBot() { SetDificulty(0); }
  static void SetDificulty(int adventureLevel);
  static void RemoveQuickPlayBot();
};
