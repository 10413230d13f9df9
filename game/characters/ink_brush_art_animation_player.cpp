#include "game/characters/ink_brush_art_animation_player.h"

SCENE_NAMES(InkBrushArtAnimationPlayer, characterAnimController, PlayAnimation)
