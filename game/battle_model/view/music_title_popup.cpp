#include "game/battle_model/view/music_title_popup.h"

#include "engine/motion/moves.h"
#include "game/foundation/font_styles.h"
#include "game/foundation/music_info.h"

void MusicTitlePopup::OnEnable() { Listen(*GameplayStart_FadeOut, &MusicTitlePopup::FadeOut); }

void MusicTitlePopup::SetupMusicData(const MusicData* data) {
  if (!data) return Destroy(node);
  musicTitleText->text = data->title();
  FadeIn();
}

void MusicTitlePopup::FadeIn() {
  const std::string title = std::exchange(musicTitleText->text, "");
  Sequence way(this);
  way.Append(MoveX(targetTransform.Get(), 0, 0.5f).Ease(Ease::OutQuad));
  way.Append(TypewriterTextEx::DOText(musicTitleText.Get(), title, 0.8f));
}

void MusicTitlePopup::FadeOut() {
  Fade(node->GetOrAdd<Group>(), 0, 1).Done(this, [this] { Destroy(node); });
}

SCENE_NAMES(MusicTitlePopup, musicTitleText, targetTransform)
