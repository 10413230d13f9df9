// What belongs to one side of the battle's screen: its controls and the parts of its head-up display.
// The last one of a kind that was created on a side is `Control_Input::LeftSide` or `::RightSide`.
//
//   class PlayerCharacterUIController : public Control_Base<PlayerCharacterUIController> {
//     ...
//     SCENE_COMPONENT(PlayerCharacterUIController, Control_Base<PlayerCharacterUIController>)
//   };
#pragma once
#include "engine/core/component.h"
#include "game/battle_model/model/model_events.h"
#include "game/battle_model/view/current_match.h"

template <class T> class Control_Base : public Component {
public:
  bool IsRightSide = false;

  static inline Global<Ref<T>> LeftSide, RightSide;

  static Model::Model_Core* Model() { return CurrentMatch(); }  // null without a battle in the scene
  Model::Model_Player* PlayerModel() const {                    // who is shown on this side; null without a battle
    auto model = Model();
    return !model ? nullptr : IsRightSide ? &model->RightPlayer() : &model->LeftPlayer();
  }
  bool IsMine(Model::Player id) const {  // for events that tell whom they are about
    auto player = PlayerModel();
    return player && player->ID == id;
  }

  static bool HasSupers() {  // a meter fills towards them; elsewhere there are none, or the player's own power balls
    auto model = Model();
    return model && model->Feature_Powerup == Model::Model_Core::PowerupFeatureMode::RevengeSuper;
  }

  void OnCreate() override { (IsRightSide ? RightSide : LeftSide) = Ref<T>(static_cast<T*>(this)); }

  void ListNames(Names& names) override {
    Component::ListNames(names);
    names.Add("IsRightSide", this, &Control_Base::IsRightSide);
  }
};
