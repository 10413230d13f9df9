// pack_smaller FOLDER: compresses all atlases in a folder more strongly, for the Debian package.
#include <cstdio>

#include "engine/graphics/atlas/atlas_file.h"
#include "tools/drawing/for_each.h"

namespace fs = std::filesystem;

static void PackSmaller(const fs::path& file) {
  const AtlasFile atlas(file);
  std::vector<AtlasPage> pages;
  for (size_t i = 0; i < atlas.PageCount(); i++) pages.push_back(atlas.Page(i));
  const auto readers = fs::status(file).permissions();  // restored below: a new file is only readable by its owner
  AtlasFile::Write(file, atlas.Pictures(), pages, AtlasFile::Packing::Small);
  fs::permissions(file, readers);
}

int main(int count, char** words) {
  try {
    if (count != 2) throw std::runtime_error("pack_smaller FOLDER");
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(words[1]))
      if (entry.path().extension() == ".atlas") files.push_back(entry.path());
    ForEach(files.size(), [&](size_t i) { PackSmaller(files[i]); });
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
