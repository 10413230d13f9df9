#include "server/job_limiter.h"

#include "server/refusal.h"

namespace Backend {

JobSlot JobLimiter::Take(const std::string& client, double place, std::function<void(JobSlot)> later) {
  std::lock_guard lock(mutex);
  Queue& queue = queues[client];
  if (queue.running < most) {
    queue.running++;
    return MakeSlot(client);
  }
  if (queue.waiting.size() >= mostWaiting) throw Refusal(429, "This is a lot at once. Please try again in a moment.");
  queue.waiting.emplace(place, std::move(later));
  return {};
}

JobSlot JobLimiter::MakeSlot(const std::string& client) {
  return JobSlot(this, [client](void* limiter) { static_cast<JobLimiter*>(limiter)->Release(client); });
}

void JobLimiter::Release(const std::string& client) {
  std::function<void(JobSlot)> next;
  {
    std::lock_guard lock(mutex);
    if (closed) return;
    Queue& queue = queues[client];
    if (queue.waiting.empty()) {
      if (--queue.running == 0) queues.erase(client);
      return;
    }
    next = std::move(queue.waiting.extract(queue.waiting.begin()).mapped());
  }
  next(MakeSlot(client));
}

void JobLimiter::Close() {
  // Destroyed after `lock`: it may hold slots, and releasing a slot locks `mutex`.
  std::unordered_map<std::string, Queue> dropped;
  std::lock_guard lock(mutex);
  closed = true;
  dropped.swap(queues);
}

}  // namespace Backend
