// The fair advertises itself, with spots that the game draws. It doesn't insist: a card every ten minutes at most and
// none at the beginning, and three films a day.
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
  static constexpr double pause = 600;  // seconds

  ShowCard card;
  ShowBanner banner;
  double last = 0;  // real time of the last one
};

class LocalVideos : public VideoNetwork {
public:
  using PlayFilm = std::function<void(std::function<void(bool toTheEnd)> ended)>;
  using Clock = std::function<Moment()>;
  LocalVideos(PlayFilm film, Clock clock) : film(std::move(film)), clock(std::move(clock)) {}

  void Load(std::function<void(bool loaded)> done) override;
  void Play(std::function<void(Result result)> ended) override;

private:
  static constexpr int filmsADay = 3;
  std::string Today() const;  // where its films are counted: a day that comes twice has no more of them

  PlayFilm film;
  Clock clock;
};
