// Who brings adverts, as the game sees them: cards over the whole screen and a banner, and films that players watch for
// a present. Each answer comes once, on the main thread.
#pragma once
#include <functional>

class AdvertNetwork {
public:
  virtual ~AdvertNetwork() = default;
  virtual void Load(std::function<void(bool loaded)> done) = 0;
  virtual void Show(std::function<void()> closed) = 0;  // what was loaded
  virtual void SetBanner(bool shown) = 0;               // along the lower edge of the screen
};

class VideoNetwork {
public:
  enum class Result { Failed, Skipped, Finished };

  virtual ~VideoNetwork() = default;
  virtual void Load(std::function<void(bool loaded)> done) = 0;     // one film
  virtual void Play(std::function<void(Result result)> ended) = 0;  // what was loaded
};
