// The computer that quick play and practice meet. It stays between scenes until the menus let it go.
#pragma once
#include "game/battle_model/controls/mvc_bot_base.h"

class QuickPlayAiSettings {
public:
  static inline Global<Ref<MVC_Bot_Base>> quickPlayBot;

  static void SetupQuickPlayBot() { SetDificulty(0); }
  static void SetDificulty(int adventureLevel);
  static void RemoveQuickPlayBot();
};
