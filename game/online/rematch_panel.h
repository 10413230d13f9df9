// Over the battle's game-over page: shows what both players have said about another match (`RematchNegotiation`), and
// asks for one or answers. Each state shows the things listed for it.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/online/rematch_negotiation.h"

class NameText;

class RematchPanel : public Component {
public:
  static RematchPanel* Instance();  // of the scene; null when it has none

  void SendNetworkMessage(Controller_Network_Message message);
  void ButtonYes();
  void ButtonNo();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  using Things = std::vector<Ref<Node>>;

  const Things* ThingsOf(const RematchNegotiation& rematch) const;  // null: nothing is shown
  void Show(const Things* things);
  void TopUpShells();

  Ref<::Image> Image;
  Ref<Node> pageButtons;
  std::vector<Ref<Button>> asks;  // those of them that ask for another match, one for each kind
  std::vector<Ref<NameText>> OtherPlayerName;
  Things State_WaitingForResponse, State_Refused, State_AskedForRematch_CharacterSelect,
      State_AskedForRematch_SameCharacters, State_YouNeedToTopUp, State_TheyNeedToTopUp, State_YouHaveToppedUp,
      State_TheyHaveToppedUp;
  const Things* shown = nullptr;

  SCENE_COMPONENT(RematchPanel, Component)
};
