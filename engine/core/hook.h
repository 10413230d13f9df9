// What a lower floor tells or asks a higher one that it doesn't know. The higher one answers as the program loads:
//
//   static inline Hook<bool(int id)> isOwned;                                            in the lower one's header
//   [[maybe_unused]] static const bool answered = Shop::isOwned.Answer(&Player::Owns);   in the higher one's .cpp
#pragma once

template <class Signature> class Hook;

template <class Result, class... Args> class Hook<Result(Args...)> {
public:
  bool Answer(Result (*with)(Args...)) { return answer = with; }
  Result operator()(Args... args) const { return answer ? answer(args...) : Result(); }

private:
  Result (*answer)(Args...) = nullptr;
};
