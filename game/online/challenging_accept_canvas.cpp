#include "game/online/challenging_accept_canvas.h"

#include "engine/core/write_number.h"
#include "engine/text/text.h"

void ChallengingAcceptCanvas::OnUserFound(const std::string& userName, int playerPoints, std::function<void()> onAccept,
                                          std::function<void()> onDecline) {
  if (m_userName) m_userName->text = userName;
  if (m_PPCount) m_PPCount->text = WithCommas(playerPoints) + " PP";
  m_onAccept = std::move(onAccept);
  m_onDecline = std::move(onDecline);
  node->SetActive(true);
}

void ChallengingAcceptCanvas::Respond(const std::function<void()>& answer) {
  const auto chosen = answer;
  node->SetActive(false);
  if (chosen) chosen();
}

void ChallengDeclinedCanvas::Return() {
  m_returnCanvas->SetActive(true);
  node->SetActive(false);
}

SCENE_NAMES(ChallengingAcceptCanvas, m_userName, m_PPCount, Accept, Decline)
SCENE_NAMES(ChallengDeclinedCanvas, m_returnCanvas, m_waitingTime)
