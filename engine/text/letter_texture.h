// The texture of the LetterAtlas.
#pragma once
#include "engine/graphics/texture.h"

const Texture& LetterTexture();  // with all letters found so far
