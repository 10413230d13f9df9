// Shows one reward of the adventure: a character, or so many shells, pearls or special balls. Whoever opens it has
// granted the reward.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/dynamic_panel.h"

struct RewardData;

class UnlockableRewardPanel : public DynamicUISingleton<UnlockableRewardPanel> {
public:
  static void ShowWithCustomRewards(const RewardData& reward, std::function<void()> onClose = {});
  void SetRewards(const RewardData& reward);
  void ShowTutorialPanel(bool enable);  // how one earns it: with the first one of all

  void PlayHideAnim() override;

private:
  void ShowCharacter(CharacterNameID character);

  Ref<Picture> characterBG, shellBG, pearlBG;
  Ref<Image> BGImage, itemImage, charPoseImage;
  Ref<Label> itemNameTxt, unlockTitleTxt;
  Ref<Node> firstTimeTutorialPanel;
  Ref<Clip> sfx;
  std::function<void()> onCloseCallback;

  SCENE_COMPONENT(UnlockableRewardPanel, DynamicUISingleton<UnlockableRewardPanel>)
};
