// Lets a lower layer call a function of a higher layer without including its header. The higher layer sets the function
// at program start:
//
//   static inline Hook<bool(int id)> isOwned;    in the lower layer's header
//   SET_HOOK(Shop::isOwned, &Player::Owns)       in the higher layer's .cpp
#pragma once

template <class Signature> class Hook;

template <class Result, class... Args> class Hook<Result(Args...)> {
public:
  bool Set(Result (*with)(Args...)) { return answer = with; }
  Result operator()(Args... args) const { return answer ? answer(args...) : Result(); }

private:
  Result (*answer)(Args...) = nullptr;
};

#define SET_HOOK(hook, ...) SET_HOOK_AS(__COUNTER__, hook, __VA_ARGS__)
#define SET_HOOK_AS(number, hook, ...) SET_HOOK_NAMED(number, hook, __VA_ARGS__)
#define SET_HOOK_NAMED(number, hook, ...) [[maybe_unused]] static const bool answer##number = hook.Set(__VA_ARGS__);
