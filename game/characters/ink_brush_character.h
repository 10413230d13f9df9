// Character drawings that slide onto a menu: where one comes from and ends, and the picture on the screen that shows
// it.
#pragma once
#include "engine/resources/asset.h"
#include "engine/ui/image.h"

// One drawing, a file of content/Menus/Characters. Places are those of a picture in the middle of its menu.
class InkBrushCharacterAnimationSerializableData : public Asset {
public:
  Ref<Picture> Sprite;
  bool ComesFromTopRight = false;
  Vec2 InitialLocation, MiddleLocation;  // follow from ComesFromTopRight
  Vec2 Scale{1, 1};
  Vec2 FinalLocation;
  bool FlipHorizontally = false;

  Vec2 GetScale() const { return {FlipHorizontally ? -Scale.x : Scale.x, Scale.y}; }
};
SCENE_RECORD(InkBrushCharacterAnimationSerializableData, Sprite, ComesFromTopRight, Scale, FinalLocation,
             FlipHorizontally)
std::unique_ptr<InkBrushCharacterAnimationSerializableData> LoadAsset(const std::string& path,
                                                                      InkBrushCharacterAnimationSerializableData*);

struct CharacterAnimationData {  // a place on the menu for one drawing
  Ref<::Image> Image;
  Vec2 m_InitialLocation, m_MiddleLocation, m_FinalLocation;

  bool IsNull() const { return !Image; }
  Node* Transform() const { return Image ? Image->node : nullptr; }
  Vec2 Position() const { return Image->node->rect->position; }
  void SetPosition(Vec2 place) const { Image->node->rect->position = place; }
  std::vector<Vec2> FinalPath() const { return {m_MiddleLocation, m_FinalLocation}; }
};
SCENE_RECORD(CharacterAnimationData, Image, m_InitialLocation, m_MiddleLocation, m_FinalLocation)
