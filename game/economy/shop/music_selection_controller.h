// Selects the music for online battles from the tracks that the player owns. Plays each track while its name is shown.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/label.h"

class MusicSelectionController : public Component {
public:
  void MusicLeftArrowClicked() { Step(-1); }
  void MusicRightArrowClicked() { Step(1); }
  void Apply();
  bool IsInUse() const;  // whether the shown track is the saved one

  void OnEnable() override;

private:
  void Step(int direction);
  void SetMusic();

  Ref<Label> m_SongNameText;
  int song = 0;

  SCENE_COMPONENT(MusicSelectionController, Component)
};
