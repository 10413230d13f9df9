#include "game/characters/ink_brush_character.h"

#include "game/foundation/json_asset.h"

std::unique_ptr<InkBrushCharacterAnimationSerializableData> LoadAsset(const std::string& path,
                                                                      InkBrushCharacterAnimationSerializableData*) {
  auto drawing = LoadJsonAsset<InkBrushCharacterAnimationSerializableData>(path);
  if (!drawing) return drawing;
  drawing->InitialLocation = drawing->ComesFromTopRight ? Vec2{1500, 1000} : Vec2{-1500, -1000};
  drawing->MiddleLocation = drawing->ComesFromTopRight ? Vec2{1000, -250} : Vec2{-200, -600};
  return drawing;
}
