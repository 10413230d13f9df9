// Covers an online match with a notice when the connection has problems. Also lists the states of a connection.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/instantiable_panel.h"

class MatchConnectivityBehaviour : public InstantiablePanel<MatchConnectivityBehaviour> {
public:
  enum class Status {
    Stable = 0,
    ConnectionInterrupted = 1,
    ReconnectionSuccesful = 2,
    ReconnectionUnsuccesful = 3,
    MatchNotFound = 4,
    MatchmakingError = 5,
  };
  struct TypeImages {
    Ref<Picture> Interrupted, Unsuccessful;
  };

  static MatchConnectivityBehaviour* Instance();
  // `duration`: seconds until the notice of a successful reconnection closes; other notices stay open.
  static void Setup(Status status, float duration, const std::string& nextStep = "");
  static void ShowMessage(const std::string& words, const std::string& picture, const std::string& nextStep);

  void InitializeLocalVariables() override;
  void Animate() override {}

private:
  void SetError(Status status);

  Ref<Image> m_TypeImage, m_TypeIcon;
  TypeImages m_TypeImages, m_TypeIcons;
  Ref<Label> m_ConnectionLostText, m_LowerCornerDescriptionText;
  std::string m_ConnectionLostString, m_LowerCornerDescriptionString;

  SCENE_COMPONENT(MatchConnectivityBehaviour, InstantiablePanel<MatchConnectivityBehaviour>)
};
SCENE_ENUM(MatchConnectivityBehaviour::Status, Stable, ConnectionInterrupted, ReconnectionSuccesful,
           ReconnectionUnsuccesful, MatchNotFound, MatchmakingError)
SCENE_RECORD(MatchConnectivityBehaviour::TypeImages, Interrupted, Unsuccessful)
