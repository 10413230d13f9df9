// The program around the game: its window, or the picture it draws without one, and the loop of frames until the end.
#pragma once
#include <memory>
#include <string>

#include "engine/core/geometry.h"

class CommandLine;
class GraphicsContext;
class Inspector;
union SDL_Event;

struct AppSettings {
  std::string title;
  Vec2 size{1280, 720};  // in pixels
  bool window = true;    // false: draws into memory, and time goes in even steps as fast as the computer can
  bool draws = true;     // false: draws only what TakePicture asks for
  bool mute = false;
  float quitAfter = 0;   // seconds; 0: when the player does
  std::string shot;      // a picture to write ...
  float shotAt = 1;      // ... after so many seconds; then the game ends

  void AddTo(CommandLine& line);
};

class App {
public:
  explicit App(const AppSettings& settings);  // without a display it goes on without a window
  ~App();                                     // tells the game, saves, ends everything

  void Run();                                 // frames until somebody quits
  void Step(float seconds);                   // one frame
  void TakePicture(const std::string& file);  // of the screen as it is now, as PNG

private:
  bool HasSound() const { return settings.window && settings.draws && !settings.mute; }
  void OpenScreen();
  void TakeEvents();
  void Take(const SDL_Event& event);
  void Pause();
  void Resume();
  void NoteSize();
  float WaitForFrame();  // gives the seconds since the last

  AppSettings settings;
  std::unique_ptr<GraphicsContext> graphics;
  std::unique_ptr<Inspector> inspector;  // of a game with a window
  bool paused = false;
  double lastFrame;
};

void Quit();  // when this frame is over
