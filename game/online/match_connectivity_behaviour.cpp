#include "game/online/match_connectivity_behaviour.h"

#include "engine/scene/template.h"

MatchConnectivityBehaviour* MatchConnectivityBehaviour::Instance() {
  if (!m_Instance.value)
    m_Instance = Ref(Instantiate("DynamicUI/MatchConnectivity")->Get<MatchConnectivityBehaviour>());
  return m_Instance.value.Get();
}

void MatchConnectivityBehaviour::Setup(Status status, float duration) {
  if (NameOf(status).empty()) return;
  auto notice = Instance();
  if (status == Status::ConnectionInterrupted)
    notice->Tell("LK.Connection.Interrupted", "LK.Connection.Returning", notice->m_TypeImages.Interrupted.Get(),
                 notice->m_TypeIcons.Interrupted.Get());
  if (status == Status::ReconnectionUnsuccesful)
    notice->Tell("LK.Connection.Disconnected", "LK.Connection.Reconnecting", notice->m_TypeImages.Unsuccessful.Get(),
                 notice->m_TypeIcons.Unsuccessful.Get());
  notice->Show(duration);
  if (status == Status::ReconnectionSuccesful) notice->FadeOutAndDestroy(duration);
}

void MatchConnectivityBehaviour::Tell(const char* heading, const char* lowerCorner, Picture* image, Picture* icon) {
  m_ConnectionLostText->text = heading;
  m_LowerCornerDescriptionText->text = lowerCorner;
  m_TypeImage->picture = image;
  m_TypeIcon->picture = icon;
}

SCENE_NAMES(MatchConnectivityBehaviour, m_TypeImage, m_TypeIcon, m_TypeImages, m_TypeIcons, m_ConnectionLostText,
            m_LowerCornerDescriptionText)
