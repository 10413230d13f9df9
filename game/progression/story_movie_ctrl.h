// The films that tell the story, and where they lead.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/global.h"
#include "engine/ui/button.h"
#include "game/progression/video_player.h"

class StoryMovieCtrl : public Component {
public:
  enum VideoType { OP = 0, ED = 1 };
  static inline Global<VideoType> videoType{OP};
  static inline Global<std::string> prevScene;  // to which other films lead back

  static void SetOP() { videoType = OP; }  // for the next time the scene opens
  static void SetED() { videoType = ED; }
  static void PlayOP();
  static void PlayED();
  static void MoveToStoryVideoScene();

  void OnStart() override;

private:
  void ChooseFilm();
  Routine SwitchOpeningSound();
  void OnVideoEnd();
  void OnSkip();

  std::string videoFileName, nextScene;
  Ref<VideoPlayer> player;
  Ref<Clip> OPBGM2;  // takes over in the middle of the opening
  Ref<Button> skipButton;

  SCENE_COMPONENT(StoryMovieCtrl, Component)
};
SCENE_ENUM(StoryMovieCtrl::VideoType, OP, ED)
