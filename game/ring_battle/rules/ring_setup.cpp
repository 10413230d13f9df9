#include "game/ring_battle/rules/ring_setup.h"

#include <algorithm>

#include "engine/json/json_record.h"
#include "engine/resources/files.h"
#include "game/ring_battle/rules/ring_geometry.h"

namespace Model {

struct ClassicBattleData {
  std::vector<RingSkill> stages;
  // What stands at the backs of a fighter's outer, middle and inner ring, where pops jump across: a colour's letter, or
  // # for armour. It makes all fighters equally good.
  std::map<std::string, std::string> backs;
};
SCENE_RECORD(ClassicBattleData, stages, backs)

static const ClassicBattleData& Data() {
  static const auto data = [] {
    auto read = FromJson<ClassicBattleData>(ReadFile(ContentFile("Battle/classic.json")).value_or(""));
    if (!read || read->stages.empty()) throw std::runtime_error("The content has no Battle/classic.json");
    return *read;
  }();
  return data;
}

static void DealBacks(SideSetup& side) {
  const auto dealt = Data().backs.find(NameOf(side.character));
  if (dealt == Data().backs.end()) return;
  const std::array rings = {&side.grid.ring_3, &side.grid.ring_2, &side.grid.ring_1};
  for (size_t ring = 0; ring < std::min(rings.size(), dealt->second.size()); ++ring) {
    const char cell = dealt->second[ring];
    const size_t back = size_t(RING_SHAPES[ring].Back());
    if (back < rings[ring]->size()) (*rings[ring])[back] = cell == '#' ? "SPD" : std::string(1, cell);
  }
}

RingSetup RingSetup::Of(const MatchSetup& match) {
  RingSetup setup{.match = match};
  DealBacks(setup.match.player);
  if (IsAdventureBattle(match.gameMode)) {  // its rings are the stage's
    const size_t stage = size_t(std::max(match.stage, 1)) - 1;
    setup.computer = Data().stages[std::min(stage, Data().stages.size() - 1)];
  } else if (match.gameMode == GameMode::ADVENTURE_PUZZLE) {
    setup.shotLimit = match.stage + 2;
  } else {
    DealBacks(setup.match.opponent);
  }
  return setup;
}

}  // namespace Model
