// Plays the real game as a player would:
//   Game game;
//   game.Open("QuickPlay");
//   game.Press("Play");
//   game.WaitForScene("MVC_GameScene");
//   EXPECT_EQ(game.TextOf("Countdown"), "3");
// Each Game is a process of its own with a fresh profile, so that two can meet; their frames go on together, as fast
// as they can, without a window. What is written in lambdas runs inside the game and can reach all of it; it captures
// nothing, and takes arguments instead: game.Ask([](int pearls) { ... }, 5).
// Names are those of scene files, or paths like "ShopPanel/Buy" when there are several; Press, Drag and Type wait until
// the thing can be touched. Who waits in vain is told for what, and in which line. Every error line in a game's log
// fails the test, unless it was expected.
// Beside this stand the ways into a battle and out of it (match.h), into an account (sign_up.h), of two players to each
// other (lobby.h), through a lesson (lesson.h) and over a bad line (bad_line.h).
#pragma once
#include <filesystem>
#include <functional>
#include <source_location>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/ui/touch.h"
#include "tests/play/remote.h"

class Game {
public:
  using Line = std::source_location;  // of the test; never given by hand

  explicit Game(std::vector<std::string> words = {});  // as on the command line: {"--language", "ko"}
  ~Game();                                             // quits; what it saved stays until the test ends

  // What a player does
  void Open(const std::string& scene, Line line = Line::current());
  void Press(const std::string& name, Line line = Line::current());
  void PressTogether(const std::vector<std::string>& names, Line line = Line::current());  // a finger for each
  void Drag(const std::string& name, Vec2 way, float seconds = 0.3f,  // in units of a 1280 x 720 screen; y is up
            Line line = Line::current());
  void Type(const std::string& name, const std::string& text,  // into that field, in place of what it says
            Line line = Line::current());
  void Strike(Key key);
  void Wait(float seconds);

  // What a player sees
  std::string Scene() const;
  bool Sees(const std::string& name) const;
  std::string TextOf(const std::string& name) const;
  void TakePicture(const std::string& file);  // "build/pictures/shop.png"

  template <class F> void WaitFor(F holds, Line line = Line::current()) {
    Until([&] { return remote.Run(holds); }, line);
  }
  template <class F, class A> void WaitFor(F holds, const A& argument, Line line = Line::current()) {
    Until([&] { return remote.Run(holds, argument); }, line);
  }
  void WaitToSee(const std::string& name, Line line = Line::current());
  void WaitForNo(const std::string& name, Line line = Line::current());  // until it is gone
  void WaitForScene(const std::string& scene, Line line = Line::current());
  void WaitForError(const std::string& part, Line line = Line::current());  // in the game's log

  // What a player can't
  void Crash();  // as when the battery is empty. The object is of no use then, but its profile is
  void SetNetwork(bool on);
  void SetDate(int year, int month, int day, int hour = 12);  // on the device's clock, which goes on from there
  template <class F, class... Args> auto Ask(F piece, const Args&... args) const { return remote.Run(piece, args...); }
  template <class F, class... Args> void Do(F piece, const Args&... args) { remote.Run(piece, args...); }
  void ExpectError(const std::string& part) { expected.push_back(part); }

  static inline std::function<void(float seconds)> betweenFrames;  // for what goes by the games' time

  float patience = 30;                  // seconds of the game that anything may take before the test fails
  const std::filesystem::path profile;  // start another game with {"--profile", profile} to go on as the same player

private:
  void Until(const std::function<bool()>& holds, Line line);
  void Attempt(const std::function<void()>& deed, Line line);  // again and again, until it no longer throws

  bool crashed = false;
  std::vector<std::string> expected;
  mutable Remote remote;
};
