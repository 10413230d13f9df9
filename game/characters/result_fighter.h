// A fighter on a page of results, on its base and with its name: who won stands tall and hops, who lost is smaller and
// sighs. Both follow what comes next.
#pragma once
#include <optional>

#include "engine/motion/tween.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "game/battle_model/model/game_result.h"
#include "game/foundation/character_name_id.h"

Tween Leap(Node* pose);  // of who has won, for as long as it is looked at

class ResultFighter : public Component {
public:
  // As seen by player one, who is the local player. The picture comes when it has been read.
  void Show(CharacterNameID character, Model::GameResult result, bool isLocalPlayer, bool isDraw2KoSame);
  void ShowPlayer(const std::string& name);  // in place of its own name, where no card tells whose it is
  void React(bool glad);                     // leaps with its arms up, or winces
  void Leave();                              // turns round and hops away; the base stays empty

  void OnDisable() override;

private:
  void Idle();

  Ref<Image> pose, base, namePlate;
  Ref<Image> card;  // of its numbers, in the colour of its clan; may be missing
  Ref<NameText> nameText;
  Ref<Node> light;  // behind a winner; may be missing
  CharacterNameID shown = CharacterNameID::UNKNOWN;
  bool won = false, lost = false;
  Ref<Picture> usual, cheering;
  std::optional<float> floor;  // where the pose stands
  Tween idle;

  SCENE_COMPONENT(ResultFighter, Component)
};
