#include "game/lan/network_behaviour_select_stage.h"

#include "game/lan/network_manager_custom.h"

void NetworkBehaviour_SelectStage::OnStart() {
  auto link = NetworkManager_Custom::instance.value.Get();
  if (!link || link->isServer) return;
  for (auto& part : {textSelectStage, rightArrow, leftArrow, confirmMapTick}) part->SetActive(false);
}

SCENE_NAMES(NetworkBehaviour_SelectStage, textSelectStage, rightArrow, leftArrow, confirmMapTick)
