// A fighter on a page of results, on its base and with its name: who won stands tall and hops, who lost is smaller.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/model/game_result.h"
#include "game/foundation/character_name_id.h"

Tween Leap(Node* pose);  // of who has won, for as long as it is looked at

class ResultFighter : public Component {
public:
  // As seen by player one, who is the local player. The picture comes when it has been read.
  void Show(CharacterNameID character, Model::GameResult result, bool isLocalPlayer, bool isDraw2KoSame);

  void OnDisable() override;

private:
  void Hop(bool won);

  Ref<Image> pose, base, namePlate;
  Ref<Label> nameText;
  CharacterNameID shown = CharacterNameID::UNKNOWN;
  Tween hop;

  SCENE_COMPONENT(ResultFighter, Component)
};
