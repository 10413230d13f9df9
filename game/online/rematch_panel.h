// On the battle's game-over page: shows the state of the `RematchNegotiation`, with buttons to request, accept or
// reject a rematch. Each state has a list of nodes to show.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/online/rematch_negotiation.h"

class NameText;

class RematchPanel : public Component {
public:
  static RematchPanel* Instance();  // null if the scene has none

  void SendNetworkMessage(Controller_Network_Message message);
  void ButtonYes();
  void ButtonNo();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  using Parts = std::vector<Ref<Node>>;

  const Parts* PartsFor(const RematchNegotiation& rematch) const;  // null: shows nothing
  void Show(const Parts* parts);
  void TopUpShells();

  Ref<::Image> Image;
  Ref<Node> pageButtons;
  std::vector<Ref<Button>> requestButtons;  // request a rematch; one for each kind
  std::vector<Ref<NameText>> OtherPlayerName;
  Parts State_WaitingForResponse, State_Refused, State_AskedForRematch_CharacterSelect,
      State_AskedForRematch_SameCharacters, State_YouNeedToTopUp, State_TheyNeedToTopUp, State_YouHaveToppedUp,
      State_TheyHaveToppedUp;
  const Parts* shown = nullptr;

  SCENE_COMPONENT(RematchPanel, Component)
};
