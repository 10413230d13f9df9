// Advertisements for the game itself, drawn by the game: a card every ten minutes at most, and three videos a day. The
// first card is shown after ten minutes at the earliest.
#pragma once
#include <string>

#include "engine/core/calendar.h"
#include "services/adverts/adverts.h"

class LocalAdverts : public AdvertNetwork {
public:
  using ShowCard = std::function<void(std::function<void()> closed)>;
  using ShowBanner = std::function<void(bool shown)>;
  LocalAdverts(ShowCard card, ShowBanner banner) : card(std::move(card)), banner(std::move(banner)) {}

  void Load(std::function<void(bool loaded)> done) override;
  void Show(std::function<void()> closed) override;
  void SetBanner(bool shown) override { banner(shown); }

private:
  static constexpr double pause = 600;  // minimum seconds between two cards

  ShowCard card;
  ShowBanner banner;
  double last = 0;  // `now.real` when the last card was shown
};

class LocalVideos : public VideoNetwork {
public:
  using PlayVideo = std::function<void(std::function<void(bool toTheEnd)> ended)>;
  using Clock = std::function<Moment()>;
  LocalVideos(PlayVideo play, Clock clock) : play(std::move(play)), clock(std::move(clock)) {}

  void Load(std::function<void(bool loaded)> done) override;
  void Play(std::function<void(Result result)> ended) override;

private:
  static constexpr int videosPerDay = 3;
  std::string Today() const;  // the key under which the preferences count today's videos

  PlayVideo play;
  Clock clock;
};
