// Shows the opponent's name, points, results and looks before the match begins.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class CustomTitle;
class NameText;
class PosedFighter;
struct NetworkUserInfo;

class MatchFoundPanel : public Component {  // the opponent's card
public:
  void SetUp(const NetworkUserInfo& opponent);

private:
  Ref<NameText> ChallengeDialogUsername;
  Ref<Label> ChallengeDialogPlayerPoints;
  Ref<Label> ChallengeDialogPlayerWins, ChallengeDialogPlayerLosses, ChallengeDialogPlayerDraws;
  Ref<Image> ChallengeDialogFlag, ChallengeDialogAvatar;
  Ref<CustomTitle> ChallengeDialogueTitle;
  Ref<PosedFighter> fighter;  // of the opponent's profile picture, or a silhouette

  SCENE_COMPONENT(MatchFoundPanel, Component)
};

class MatchFoundCanvas : public Component {  // fades in over the lobby
public:
  static void Show(const NetworkUserInfo& opponent);
  static void Hide();

  void Close();  // hides the card; the match begins as planned
  void Leave();  // leaves the match

  void OnEnable() override;

private:
  void Remove() { Destroy(node); }

  Ref<Group> fadeGroup;
  Ref<Clip> m_audioClip;

  SCENE_COMPONENT(MatchFoundCanvas, Component)
};

class MatchFoundCanvasLoader : public Component {  // shows the card for a few seconds, then calls `onComplete`
public:
  int m_waitingTime = 3;

  static MatchFoundCanvasLoader* Instance();  // null outside the lobby
  void OnUserFound(const NetworkUserInfo& opponent, std::function<void()> onComplete);

private:
  Routine ContinueAfterPause();

  std::function<void()> onComplete;

  SCENE_COMPONENT(MatchFoundCanvasLoader, Component)
};
