#include "engine/text/letter_texture.h"

#include "engine/text/letter_atlas.h"
#include "engine/text/text_mesh.h"

const Texture& LetterTexture() {
  // After the atlas was rearranged, it gets a new texture. The old one stays for a moment, as this frame may still have
  // to draw with it.
  static auto& textures = *new std::vector<std::unique_ptr<Texture>>;
  static uint32_t arrangement = 0;
  LetterAtlas& atlas = TheLetterAtlas();
  if (textures.empty() || arrangement != atlas.Arrangement()) {
    std::erase_if(textures, [](auto& texture) { return !texture->JustDrawn(); });
    auto fill = [&atlas](Texture& texture) { texture.Put(0, 0, texture.Width(), texture.Height(), atlas.Pixels()); };
    textures.push_back(std::make_unique<Texture>(Texture::Kind::Letters, LetterAtlas::width, atlas.Height(), fill));
    arrangement = atlas.Arrangement();
    atlas.TakeChanges();
  } else if (LetterAtlas::Rows rows = atlas.TakeChanges(); rows.pixels) {
    textures.back()->Put(0, rows.from, LetterAtlas::width, rows.to - rows.from, rows.pixels);
  }
  return *textures.back();
}
