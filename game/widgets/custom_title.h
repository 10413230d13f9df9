// Profile titles on their plates, and the player's own title and picture wherever they are on show.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "game/player_data/profile_unlockables.h"

class CharacterAvatarController;

class CustomTitle : public Component {  // Kit/CustomTitle
public:
  void Setup(const ProfileUnlockables_Title* title);  // null, from another version of the game: an empty plate
  void SetFaded(bool faded) { bg->color.a = faded ? 0.45f : 1; }  // the plate; its words stay readable

private:
  Ref<Image> bg;  // missing where the words stand alone, without all that follows
  Ref<RichText> titleText;
  Ref<CharacterAvatarController> avatarController;  // whose title it is
  Ref<Image> avatarCover;
  Ref<TitleBGCollection> bgSource;

  SCENE_COMPONENT(CustomTitle, Component)
};

class AvatarAndTitleUpdater : public Component {  // shows what the player wears
public:
  static inline Global<Event<>> OnAvatarAndTitleChangedEvent;  // the player put on something else

  void UpdateAvatarAndTitle();
  void OnAvatarAndTitleChange() { UpdateAvatarAndTitle(); }

  void OnEnable() override;

private:
  Ref<Image> m_avatar;
  Ref<CustomTitle> m_title;  // may be missing

  SCENE_COMPONENT(AvatarAndTitleUpdater, Component)
};
