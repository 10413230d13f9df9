// The program around the game: its window, or the picture it draws without one, and the loop of frames until the end.
#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/core/geometry.h"

class CommandLine;
class Door;
class GraphicsContext;
class Inspector;
union SDL_Event;

struct AppSettings {
  std::string title, icon;              // the icon as a PNG file
  std::function<std::string()> player;  // whose name stands in the title; may change
  Vec2 size{1280, 720};                 // in pixels
  bool sized = false;                   // whatever size and place the window had before
  bool window = true;  // false: draws into memory, and time goes in even steps as fast as the computer can
  bool draws = true;   // false: draws only what TakePicture asks for
  bool mute = false;
  float notch = 0;                  // pixels at the left and right edge where a phone shows and feels nothing
  float quitAfter = 0;              // seconds; 0: when the player does
  std::deque<std::string> presses;  // things to press by name, each as soon as it can be
  std::string shot;                 // a picture to write ...
  float shotAt = 1;                 // ... so many seconds after the start or the last press; then the game ends

  void AddTo(CommandLine& line);
};

class App {
public:
  // Throws when there is no display to open the window on. Who knocks at `door` brings the window to the front.
  explicit App(const AppSettings& settings, std::unique_ptr<Door> door = nullptr);
  ~App();  // tells the game, saves, ends everything

  void Run();                                 // frames until somebody quits
  void Step(float seconds);                   // one frame
  void TakePicture(const std::string& file);  // of the screen as it is now, as PNG

private:
  bool HasSound() const { return settings.window && settings.draws && !settings.mute; }
  void OpenScreen();
  void NameWindow();
  void TakeEvents();
  void Take(const SDL_Event& event);
  void AnswerDoor();
  void Pause();
  void Resume();
  void NoteSize();
  void NoteUse();
  float WaitForFrame();  // gives the seconds since the last
  void PressNext();

  AppSettings settings;
  std::unique_ptr<Door> door;
  std::unique_ptr<GraphicsContext> graphics;
  std::unique_ptr<Inspector> inspector;
  bool paused = false;
  double lastFrame;
  std::string name;    // in the title
  double lastUse = 0;  // that somebody touched or typed anything; on the game's own clock, as the next
  double lastPress = 0;
};

void Quit();  // when this frame is over
