#include "engine/core/component.h"

#include "engine/core/world.h"

std::string Component::Describe() const { return node ? Path(node) + " " + GetType().name : GetType().name; }

namespace {
// Owns the listeners that Component::Listen adds. Deleted when the component is disabled.
class ListenerOwnerOf : public Object {
public:
  explicit ListenerOwnerOf(const Component* who) : who(who) {}
  std::string Describe() const override { return who->Describe(); }

private:
  const Component* who;
};
}  // namespace

Object* Component::ListenerOwner() {
  if (!state.listenerOwner) state.listenerOwner = std::make_unique<ListenerOwnerOf>(this);
  return state.listenerOwner.get();
}

void CallByName(Node& node, const std::string& method, int number) {
  std::vector<std::shared_ptr<SceneCall>> calls;
  for (auto& component : node.state.components)
    if (auto found = NamesOf(*component).FindMethod(method))
      calls.push_back(found->bind(component.get(), nullptr, &typeid(int)));
  if (calls.empty()) throw std::runtime_error(Path(&node) + " has no method \"" + method + "\"");
  for (auto& call : calls) call->Run(&number);
}

// ---- Timed calls

void Component::AddCall(MethodKey method, float first, float interval, std::function<void()> run) {
  auto call = std::make_shared<TimedCall>(TimedCall{method, now.time + first, interval, std::move(run)});
  std::erase_if(state.calls, [](auto& old) { return old->cancelled; });
  state.calls.push_back(call);
  TheWorld().calls.push_back({this, call});
}

void Component::CancelNamed(MethodKey method) {
  for (auto& call : state.calls)
    if (call->method == method) call->cancelled = true;
}

bool Component::IsScheduledNamed(MethodKey method) const {
  return std::any_of(state.calls.begin(), state.calls.end(),
                     [&](auto& call) { return !call->cancelled && call->method == method; });
}

void Component::CancelAll() {
  for (auto& call : state.calls) call->cancelled = true;
}

static void RunOnce(Component& component, TimedCall& call) {
  if (call.interval < 0) call.cancelled = true;
  else call.due += call.interval;
  Guard(&component, "timed call", [&] { call.run(); });
}

// Runs all due calls in the order of their times. In a long frame, a repeated call may run several times, but not after
// the time at which another call cancels it.
void RunTimedCalls() {
  if (now.delta == 0) return;
  auto& calls = TheWorld().calls;
  auto isDue = [](auto& entry) { return !entry.second->cancelled && entry.second->due <= now.time + clockTolerance; };
  std::vector<World::Call> due;  // calls added meanwhile wait for the next frame
  std::copy_if(calls.begin(), calls.end(), std::back_inserter(due), isDue);
  while (!due.empty()) {
    auto next =
        std::min_element(due.begin(), due.end(), [](auto& a, auto& b) { return a.second->due < b.second->due; });
    auto [owner, call] = *next;
    if (!owner) call->cancelled = true;
    if (!call->cancelled) RunOnce(*owner, *call);
    const bool oncePerFrame = call->interval == 0;
    if (oncePerFrame || !isDue(*next)) due.erase(next);
  }
  std::erase_if(calls, [](auto& entry) { return entry.second->cancelled; });
}
