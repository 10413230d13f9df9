#include <cstdio>

#include "tools/balance/duel.h"
#include "tools/balance/matches.h"
#include "tools/balance/measurements.h"

using namespace Model;

void MeasureLooks(const Options& options) {
  const auto fighters = SelectedFighters(options);
  std::vector<std::pair<std::string, PlayerBuff>> owners{{"all", {}}};
  for (auto& sum : options.advantages) {
    const std::string name = sum.substr(0, sum.find('='));
    const auto kind = ValueOf<BattleBonusType>(name);
    if (!kind) throw std::runtime_error("There is no bonus " + name);
    const int value = Number(sum.substr(std::min(name.size() + 1, sum.size())));
    owners.front().second.SetBuffValue(*kind, value);
    owners.push_back({name, {}});
    owners.back().second.SetBuffValue(*kind, value);
  }
  std::vector<double> won(owners.size());
  InParallel(options.threads, won.size(), [&](size_t job) {
    Headless_Match match;
    for (int i = 0; i < options.matches; ++i) {
      const size_t turn = size_t(i) / 2;
      SideSetup left = SideOf(fighters[turn % fighters.size()]), right = left;
      (i % 2 ? right : left).buff = owners[job].second;
      const MatchSetup setup = MakeMatchSetup(i, 0, turn, GameMode::PVP_NETWORKED, left, right);
      const double points = PlayDuel(match, setup, options, turn);
      won[job] += (i % 2 ? 1 - points : points) / options.matches;
    }
  });
  for (size_t job = 0; job < won.size(); ++job) std::printf("%-24s%6.1f\n", owners[job].first.c_str(), 100 * won[job]);
}
