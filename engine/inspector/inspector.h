// The inspector, F12: what the game is made of at this moment, and how it is doing. Everything in it is live.
// The game can go slower or faster, stand still, and go on frame by frame.
#pragma once
#include <array>
#include <deque>
#include <memory>
#include <mutex>
#include <string>

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/node.h"

class Gui;

class Inspector {
public:
  Inspector();
  ~Inspector();

  void TakeInput();           // before each frame
  float Pace(float seconds);  // how long the next frame shall be for the game

private:
  void Show();
  void ShowGame();
  void ShowTree();
  void ShowBranch(Node* node);
  void ShowSelected();
  void ShowRoutines();
  void ShowLog();
  void Pick();

  std::unique_ptr<Gui> gui;  // made when first opened
  bool open = false;
  FrameHook show{FramePlace::Layout, [this] { Show(); }};

  Ref<Node> selected;
  std::string search;
  bool picking = false;  // the next click selects what lies under it

  float speed = 1;
  bool halted = false, step = false;
  std::array<float, 120> frameTimes{};  // in milliseconds, the last one at the end

  std::mutex mutex;  // for the lines: they come from all threads
  std::deque<std::pair<LogLevel, std::string>> lines;
  LogListener listener;
};
