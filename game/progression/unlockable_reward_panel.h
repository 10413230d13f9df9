// Shows a reward: a character, or so many shells, pearls or special balls; beside it what came along: more fighters,
// new titles and pictures of the profile. Whoever opens it has granted the reward.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/dynamic_panel.h"

class UnlockedItems;
struct RewardData;

class UnlockableRewardPanel : public DynamicUISingleton<UnlockableRewardPanel> {
public:
  static void ShowWithCustomRewards(const RewardData& reward, std::function<void()> onClose = {},
                                    std::optional<CharacterNameID> whoseNews = {});  // else the player's character's
  void SetRewards(const RewardData& reward);
  void AddFighter(CharacterNameID fighter);
  void ShowTutorialPanel(bool enable);  // how one earns it: with the first one of all

  void PlayHideAnim() override;

private:
  void ShowCharacter(CharacterNameID character);
  void MakeRoom();

  Ref<Picture> characterBG, shellBG, pearlBG;
  Ref<Image> BGImage, itemImage, charPoseImage;
  Ref<Label> itemNameTxt, unlockTitleTxt;
  Ref<Node> firstTimeTutorialPanel, reward;
  Ref<UnlockedItems> items;
  Ref<Clip> sfx;
  std::function<void()> onCloseCallback;

  SCENE_COMPONENT(UnlockableRewardPanel, DynamicUISingleton<UnlockableRewardPanel>)
};
