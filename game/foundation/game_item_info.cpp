#include "game/foundation/game_item_info.h"

std::string GamePath::AssetPathToResourcePath(const std::string& assetPath) {
  constexpr std::string_view folder = "Resources/";
  size_t from = assetPath.find(folder);
  from = from == assetPath.npos ? 0 : from + folder.size();
  return assetPath.substr(from, std::max(assetPath.size(), from + 4) - 4 - from);
}
