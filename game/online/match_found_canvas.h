// Who the opponent is, before the match goes on. Their name, points, results and looks come as they sent them.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class CustomTitle;
class NameText;
struct NetworkUserInfo;

class MatchFoundPanel : public Component {  // their card
public:
  void SetUp(const NetworkUserInfo& opponent);

private:
  Ref<NameText> ChallengeDialogUsername;
  Ref<Label> ChallengeDialogPlayerPoints;
  Ref<Label> ChallengeDialogPlayerWins, ChallengeDialogPlayerLosses, ChallengeDialogPlayerDraws;
  Ref<Image> ChallengeDialogFlag, ChallengeDialogAvatar;
  Ref<CustomTitle> ChallengeDialogueTitle;

  SCENE_COMPONENT(MatchFoundPanel, Component)
};

class MatchFoundCanvas : public Component {  // fades in over the lobby, and out
public:
  static void Show(const NetworkUserInfo& opponent);
  static void Hide();

  void Close();  // out of sight; the match goes on as planned
  void Leave();  // the opponent stands alone

  void OnEnable() override;

private:
  void Remove() { Destroy(node); }

  Ref<Group> fadeGroup;
  Ref<Clip> m_audioClip;

  SCENE_COMPONENT(MatchFoundCanvas, Component)
};

class MatchFoundCanvasLoader : public Component {  // one in the lobby: leaves time to read the card
public:
  int m_waitingTime = 3;

  static MatchFoundCanvasLoader* Instance();  // null outside the lobby
  void OnUserFound(const NetworkUserInfo& opponent, std::function<void()> onComplete);

private:
  Routine LeaveTime();

  std::function<void()> onComplete;

  SCENE_COMPONENT(MatchFoundCanvasLoader, Component)
};
