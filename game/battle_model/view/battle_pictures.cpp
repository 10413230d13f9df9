#include "game/battle_model/view/battle_pictures.h"

#include "engine/core/global.h"
#include "engine/graphics/picture.h"

// Asked for each frame, so they are looked up once.
Picture* BattlePictures::Bubble(Model::BubbleTypes type) {
  static Global<std::array<Ref<Picture>, Model::BUBBLE_TYPE_COUNT>> pictures;
  if (type == Model::BubbleTypes::NA) return nullptr;
  auto& picture = pictures.value[size_t(type)];
  if (!picture) picture = Get<Picture>("Bubbles/" + NameOf(type));
  return picture.Get();
}

Picture* BattlePictures::Switcher(int attackLevel) {
  return Get<Picture>("Switcher/Common/Switcher Default Lv" + std::to_string(std::clamp(attackLevel, 1, 4)));
}
