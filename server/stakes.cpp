#include "server/stakes.h"

#include <algorithm>
#include <utility>

namespace Backend {

std::optional<Stakes::End> Stakes::TakeResult(bool guest, bool isDefeat, bool playsComputer) {
  if (!inFight && !playsComputer) return {};
  if (isDefeat) return GiveTo(guest ? Side::Host : Side::Guest);
  told[guest] = true;
  return playsComputer || told[!guest] ? GiveTo(Side::Nobody) : std::nullopt;
}

std::optional<Stakes::End> Stakes::GiveTo(Side winner) {
  const auto [host, guest] = std::exchange(pools, {});
  told = {};
  inFight = false;
  if (host == 0 && guest == 0) return {};
  paid = std::max(host, guest);
  return End{paid, host == guest ? winner : Side::Nobody};
}

}  // namespace Backend
