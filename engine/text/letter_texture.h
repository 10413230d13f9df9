// The letter sheet as the graphics card sees it.
#pragma once
#include "engine/graphics/texture.h"

const Texture& LetterTexture();  // with all letters found so far
