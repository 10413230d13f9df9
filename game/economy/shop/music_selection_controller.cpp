#include "game/economy/shop/music_selection_controller.h"

#include "game/foundation/game_audio.h"
#include "game/foundation/game_info.h"
#include "game/player_data/choices.h"

void MusicSelectionController::OnEnable() {
  auto& chosen = SelectedMusicTrack();
  if (chosen == 0) chosen = GameInfo::music().GetRandomDefaultIds();
  song = chosen;
  if (!GameInfo::music().IsOwnedItem(song)) song = GameInfo::music().GetNextOwnedId(song, 1);
  SetMusic();
}

void MusicSelectionController::Step(int direction) {
  song = GameInfo::music().GetNextOwnedId(song, direction);
  SetMusic();
}

void MusicSelectionController::SetMusic() {
  const MusicData& music = *GameInfo::music().GetItemDataById(song);
  m_SongNameText->text = music.notedTitle();
  GameAudio::SwitchMusic(GameInfo::music().LoadResourceById(song), 0, 0);
}

void MusicSelectionController::Apply() { SelectedMusicTrack() = song; }
bool MusicSelectionController::IsInUse() const { return SelectedMusicTrack() == song; }

SCENE_NAMES(MusicSelectionController, m_SongNameText, MusicLeftArrowClicked, MusicRightArrowClicked)
