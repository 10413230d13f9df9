#include "game/menus/lobby_hint.h"

#include "engine/core/random.h"
#include "engine/motion/moves.h"

void LobbyHint::OnCreate() {
  fullSize = speachBubble->scale;
  speachBubble->scale = {};
}
void LobbyHint::OnEnable() { Start(&LobbyHint::Speak); }
void LobbyHint::OnDisable() {
  HideAll();
  speachBubble->SetActive(false);
  speachBubble->scale = {};
}

void LobbyHint::HideAll() {
  for (auto& hint : m_hints) hint->SetActive(false);
}

Routine LobbyHint::Speak() {
  co_await Seconds{float(m_waitingTime)};
  HideAll();
  const bool speaks = Random(0, 100) <= m_precentage;
  speachBubble->SetActive(speaks);
  if (!speaks) co_return;
  Scale(speachBubble.Get(), fullSize, 0.2f);
  m_hints[size_t(Random(0, int(m_hints.size())))]->SetActive(true);
}

SCENE_NAMES(LobbyHint, m_hints, speachBubble, m_precentage, m_waitingTime)
