#include "server/connection_memory_limit.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "server/listen.h"

namespace Backend {

constexpr double SlowConnection = 16 << 10;  // bytes a second; slower connections count as partly stalled

uint64_t ConnectionMemoryLimit::Add(const std::string& caller, std::function<void()> close) {
  connections[++lastId].close = std::move(close);
  BeginTransfer(lastId, caller);
  return lastId;
}

void ConnectionMemoryLimit::BeginTransfer(uint64_t id, const std::string& caller, const std::string& account) {
  const auto found = connections.find(id);
  if (found == connections.end()) return;
  Connection& connection = found->second;
  connection.network = "all of " + NetworkOf(caller);
  connection.owner = account.empty() ? caller : account;
  connection.stalledSince = now();
}

void ConnectionMemoryLimit::Update(uint64_t id, size_t size, size_t moved) {
  const auto found = connections.find(id);
  if (found == connections.end()) return;
  Connection& connection = found->second;
  const std::chrono::duration<double> earned(double(moved) / SlowConnection);
  connection.stalledSince =
      std::min(now(), connection.stalledSince + std::chrono::duration_cast<Clock::duration>(earned));
  total += size - connection.size;
  connection.size = size;
  if (total > most) MakeRoom();
}

void ConnectionMemoryLimit::Remove(uint64_t id) {
  if (const auto connection = connections.extract(id)) total -= connection.mapped().size;
}

// Frees an eighth of the memory at once, so that it rarely has to sort all connections, which is slow. The first to be
// closed are those that have stalled for long and whose network and account hold much memory. So a client that holds
// much loses its own connections, not those of its neighbours, however many accounts it uses.
void ConnectionMemoryLimit::MakeRoom() {
  std::unordered_map<std::string_view, double> heldBy;
  for (const auto& [id, connection] : connections)
    for (const std::string& who : {std::cref(connection.network), std::cref(connection.owner)})
      heldBy[who] += connection.size;
  std::vector<std::pair<double, uint64_t>> order;
  for (const auto& [id, connection] : connections) {
    const std::chrono::duration<double> stalledFor = now() - connection.stalledSince;
    order.emplace_back(heldBy[connection.network] * heldBy[connection.owner] * stalledFor.count(), id);
  }
  std::ranges::sort(order, std::greater());
  for (size_t next = 0; total > most / 8 * 7 && next < order.size(); next++) {
    const auto closed = connections.extract(order[next].second);
    total -= closed.mapped().size;
    closed.mapped().close();
  }
}

}  // namespace Backend
