// Shows for three seconds who the opponent is. Their name, points, results and looks come as they sent them.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class CustomTitle;
struct NetworkUserInfo;

class MatchFoundCanvas : public Component {
public:
  static constexpr float waitingTime = 3;

  static void Show(const NetworkUserInfo& opponent, std::function<void()> onComplete);

  void Close();  // out of sight; the match goes on as planned

  void OnEnable() override;

private:
  void SetUp(const NetworkUserInfo& opponent);
  Routine Present();

  Ref<Label> userName, playerPoints, wins, losses, draws;
  Ref<Image> flag, avatar;
  Ref<CustomTitle> title;
  Ref<Group> fadeGroup;
  Ref<Clip> m_audioClip;
  std::function<void()> onComplete;

  SCENE_COMPONENT(MatchFoundCanvas, Component)
};
