// The boards and switchers that players can choose, in the order of their catalogues.
#include "tools/pictures/hud.h"
#include "tools/pictures/pictures.h"

namespace {
struct NamedBoard {
  int tier;  // 1 to 6
  const char* name;
  BoardLook look;
};
constexpr auto dashes = BoardLook::Dashes, beads = BoardLook::Beads, mixed = BoardLook::Mixed;
constexpr NamedBoard boards[] = {
    {1, "Default Blue", octopusBoard},  // every player owns the first three boards
    {1, "Default Red", squidBoard},
    {1, "Default Green", {"#7ff0a0", "#0d5a52", "#e0ffd8"}},
    {2, "Sunflower", {"#ffd23f", "#8a3a10", "#fff6c0", dashes}},
    {2, "Anemone", {"#ff9fd0", "#7a1a6a", "#ffe0f2", beads}},
    {2, "Seaweed", {"#9be08a", "#1a5a3a", "#eaffd8", dashes}},
    {3, "Lavender", {"#d9b4ff", "#3a1a7a", "#f4e8ff", mixed}},
    {3, "Pewter", {"#c9d9ea", "#2c3560", "#ffffff", beads}},
    {3, "Driftwood", {"#e0b078", "#5a2f1a", "#fff0d0", mixed}},
    {4, "Ember", {"#ff6a5e", "#2a0a3a", "#ffd23f", dashes, true}},
    {4, "Lagoon", {"#3fd9c8", "#123a6a", "#c9fff6", beads, true}},
    {4, "Candy", {"#ff9fd0", "#b02a6a", "#ffffff", mixed, true}},
    {5, "Sunset", {"#ffb06a", "#5a2a6a", "#fff0d0", mixed, true}},
    {5, "Midnight", {"#9fb0ff", "#1a1a5a", "#ffe34d", beads, true}},
    {5, "Toxic", {"#c8f03a", "#3a1a5a", "#f4ffb0", dashes, true}},
    {6, "Kelp Neon", {"#b4f77a", "#0a3a2a", "#43e5ff", mixed, true}},
    {6, "Royal Pearl", {"#fff0f6", "#6a3fa0", "#ffe34d", beads, true}},
    {6, "Abyss", {"#43c8ff", "#0a0a2a", "#b89cff", dashes, true}},
    {1, "Lemon", {"#ffe88a", "#8a6a10", "#fffbe0"}},
    {1, "Peach", {"#ffc0a0", "#a0483a", "#fff0e4"}},
    {1, "Mint", {"#b0f0d8", "#1a6a5a", "#f0fff8"}},
    {1, "Plum", {"#c88ad8", "#4a1a5a", "#f8e4ff"}},
    {1, "Sky", {"#a8dcff", "#2a5aa0", "#f0faff"}},
    {1, "Rust", {"#e08a5a", "#5a2010", "#ffe0c8"}},
    {2, "Coral", {"#ff8a7c", "#9a2a4a", "#ffe4dc", beads}},
    {2, "Moss", {"#b8c86a", "#3a4a1a", "#f8ffd0", beads}},
    {2, "Iris", {"#9f8aff", "#2a1a8a", "#ece4ff", dashes}},
    {3, "Copper", {"#f0a070", "#6a2a2a", "#ffe8d0", beads}},
    {3, "Ice", {"#d8f8ff", "#3a7ab0", "#ffffff", dashes}},
    {3, "Orchid", {"#f08af0", "#5a1a6a", "#ffe8ff", mixed}},
    {4, "Volcano", {"#ff8a1e", "#3a0a1a", "#ffe34d", mixed, true}},
    {4, "Aurora", {"#7ff0c8", "#2a1a6a", "#e0b4ff", dashes, true}},
    {4, "Honey", {"#ffc93c", "#6a2a0a", "#fff6c0", beads, true}},
    {5, "Galaxy", {"#b48aff", "#120a3a", "#ffffff", dashes, true}},
    {5, "Rose Gold", {"#ffc8b8", "#7a2a4a", "#fff0e0", beads, true}},
    {5, "Emerald", {"#4fe08a", "#0a4a3a", "#ffe34d", mixed, true}},
    {6, "Phoenix", {"#ffb91f", "#8f0f2f", "#fff6c0", dashes, true}},
    {6, "Leviathan", {"#3fe0d0", "#0a1a3a", "#ff8ac0", mixed, true}},
    {6, "Rainbow Reef", {"#ff8ac0", "#2a3a9a", "#9ff2ff", beads, true}},
};

struct NamedSwitcher {
  const char* name;
  SwitcherLook look;
};
constexpr auto pearls = SwitcherLook::Pearls, points = SwitcherLook::Points, petals = SwitcherLook::Petals,
               spokes = SwitcherLook::Spokes, buoy = SwitcherLook::Buoy, cogs = SwitcherLook::Cogs,
               rivets = SwitcherLook::Rivets, scallops = SwitcherLook::Scallops;
constexpr NamedSwitcher switchers[] = {
    // Six switchers for each tier. The default switcher is added below.
    {"Coral", {"#ff9a8a", "#a0304a", "#fff08a", pearls}},
    {"Mint", {"#9ff0d0", "#1a7a6a", "#ffffff", pearls}},
    {"Grape", {"#c8a0f8", "#5a2a9a", "#ffe34d", pearls}},
    {"Tin", {"#8a9cc4", "#2a3466", "#ffd98a", rivets, "#b9c9de"}},
    {"Copper", {"#f0a878", "#6a2f2a", "#fff6c0", rivets, "#d98a5a"}},
    {"Lifebuoy", {"#7fe9ff", "#1660b4", "#ffe34d", buoy, "#ffffff"}},
    {"Porthole", {"#58e0d2", "#2067b4", "#ffffff", rivets, "#e8b04a"}},
    {"Daisy", {"#ffe34d", "#d98a1a", "#8a3a10", petals, "#ffffff"}},
    {"Scallop", {"#ffd0a8", "#d2568a", "#ffffff", scallops, "#ffb088"}},
    {"Night Buoy", {"#3a2f7a", "#120a3a", "#7fe9ff", buoy, "#ffe34d"}},
    {"Clover", {"#b4f77a", "#1a6a3a", "#fffbe0", scallops, "#5ac85a"}},
    {"Oars", {"#7ac8f0", "#2a4a8a", "#ffffff", spokes, "#d9a86a"}},
    {"Sunflower", {"#8a4a1c", "#4a1e10", "#fff08a", petals, "#ffcb1f"}},
    {"Helm", {"#3f53b5", "#1c1f63", "#ffd98a", spokes, "#b8703c"}},
    {"Sea Urchin", {"#7a4ab8", "#2a1450", "#ff9fd0", points, "#a068e0"}},
    {"Barrel", {"#c98a5a", "#4a2414", "#fff0c8", rivets, "#8a5230"}},
    {"Rose", {"#ff8aa8", "#8f1746", "#ffe4ec", petals, "#f4515f"}},
    {"Cloud", {"#dff6ff", "#6fa8e0", "#2f6bea", scallops, "#ffffff"}},
    {"Clockwork", {"#5a6488", "#262a4c", "#ffb91f", cogs, "#c9d9ea"}},
    {"Anemone", {"#a0347e", "#4a1450", "#ffd0ea", scallops, "#ff8ac0"}},
    {"Lotus", {"#ffe0f2", "#b45cc8", "#ffffff", petals, "#ff9fd0"}},
    {"Engine", {"#ff8a3c", "#5a1a1a", "#fff08a", cogs, "#8a5a4a"}},
    {"Frost", {"#e4fcff", "#4a8ad0", "#ffffff", points, "#bff0ff"}},
    {"Pirate", {"#4a4466", "#17122e", "#ffffff", spokes, "#6a5a50"}},
    {"Starfish", {"#c4163e", "#5a1040", "#fff08a", points, "#ff8a3c"}},
    {"Bubble Bath", {"#bff4ff", "#3a8cff", "#ffffff", scallops, "#9ff2ff"}},
    {"Golden Gear", {"#7a3a10", "#3a1608", "#fff6c0", cogs, "#ffc93c"}},
    {"Peacock", {"#1fa89a", "#123a6a", "#ffe34d", petals, "#2f7ae0"}},
    {"Galleon", {"#a83a4a", "#4a1030", "#ffe0a0", spokes, "#ffc93c"}},
    {"Poison", {"#c8f03a", "#2a5a1a", "#5b1db8", scallops, "#8b5cf0"}},
    {"Royal Sun", {"#8b5cf0", "#2b1766", "#ffe34d", points, "#ffd23f"}},
    {"Black Pearl", {"#3a3466", "#0d0722", "#b89cff", scallops, "#4a4278"}},
    {"Phoenix", {"#ffd23f", "#c4163e", "#ffffff", petals, "#ff7a2a"}},
    {"Time Machine", {"#43e5ff", "#0a2a5a", "#ff9fd0", cogs, "#a58cff"}},
    {"Ice Crown", {"#bff4ff", "#2a4ab0", "#ffe34d", points, "#ffffff"}},
    {"Deep Sea King", {"#0f6a7a", "#06142e", "#7ff0c8", spokes, "#3fd9c8"}},
};
static_assert(std::size(boards) == 39 && std::size(switchers) == 36);
}  // namespace

std::vector<PictureGroup> BoardPictures() {
  // Each board has an atlas of its own, because a battle shows only one or two. Soft shapes need no high resolution.
  constexpr Frame frame{-148, -316, 464, 632};
  std::vector<PictureGroup> groups;
  auto start = [&](std::string file, const std::string& name, std::function<Drawing()> draw) {
    std::ranges::replace(file, ' ', '_');
    groups.push_back({.name = "boards/" + file,
                      .pictures = {{name, frame, std::move(draw)}},
                      .pixelsPerUnit = 1.5,
                      .gameUnit = worldUnit});
  };
  auto add = [&](const std::string& file, const std::string& name, const BoardLook& look) {
    start(file, name, [look] { return Board(look); });
  };
  const BoardLook clans[] = {squidBoard, octopusBoard, mermaidBoard, sharkBoard};
  constexpr const char* inRingBattle[] = {"BattleGrid_Ika", "BattleGrid_Tako", "BattleGrid_Ufa"};
  for (int i = 0; i < 4; i++) {
    add(clanNames[i], std::string("Battle/Board") + clanNames[i], clans[i]);
    if (i == 3) break;
    start(std::string("Classic") + clanNames[i], inRingBattle[i], [look = clans[i]] { return ClassicBoard(look); });
  }
  add("Puzzle", "Battle/BoardPuzzle", {"#d9b4ff", "#3a1a7a", "#f4e8ff", mixed});
  PictureGroup small{.name = "boards/small"};
  for (const auto& [tier, title, look] : boards) {
    std::string name = "Battlegrid Type " + std::to_string(tier) + " - " + title;
    add(title, std::string("BattleGrid/") + tiers[tier - 1] + "/" + name, look);
    small.pictures.push_back(
        {"BattleGrid/Thumbnails/" + name + " CROPPED", Frame::Around(56, 56), [look] { return SmallBoard(look); }});
  }
  groups.push_back(small);
  return groups;
}

PictureGroup SwitcherPictures() {
  PictureGroup group{.name = "switchers", .gameUnit = worldUnit};
  auto add = [&](const std::string& name, const SwitcherLook& look, int level) {
    group.pictures.push_back({"Switcher/" + name, Frame::Around(82, 82), [=] { return Switcher(look, level); }});
  };
  // There is a default switcher for each attack level. Its pearls show the level.
  for (int level = 1; level <= 4; level++)
    add("Common/Switcher Default Lv" + std::to_string(level), {"#3f53b5", "#1c1f63", "#ffe34d"}, level);
  for (size_t i = 0; i < std::size(switchers); i++)
    add(std::string(tiers[i / 6]) + "/Switcher " + switchers[i].name, switchers[i].look, 0);
  return group;
}
