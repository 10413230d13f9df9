// All that is heard, one service for the whole run: music, the effects of battles and screens, and the sounds of
// buttons, which go on while the game is paused. Main thread only.
#pragma once
#include <vector>

#include "engine/audio/audio_source.h"
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/resources/asset.h"

class CommonSoundSfx : public Asset {  // the clips that every screen uses: content/sound/CommonSoundSfx.json
public:
  Ref<Clip> buttonSound, refusalSound, purchaseSound, bubblePopSound, switchBubbelSound, correctSound;
};
std::unique_ptr<CommonSoundSfx> LoadAsset(const std::string& path, CommonSoundSfx*);

class GameAudio : public Component {
public:
  // Sources for effects: a free one is used again, a new one only comes when all are busy.
  class SoundList {
  public:
    AudioSource* Get();
    AudioSource* PlayOneShot(Clip* clip, float volume = 1);  // heard at half the volume; keep the source to stop it
    AudioSource* PlayLoop(Clip* clip, float volume = 1);
    void Stop(const Clip* clip);  // wherever it plays
    void Pause();                 // music and buttons go on
    void UnPause();
    void StopPaused();  // for who won't go on
    bool mute() const { return _mute; }
    void SetMute(bool on);  // those to come as well

  private:
    std::vector<Ref<AudioSource>> sourceList;
    bool _mute = false;
  };

  static GameAudio* instance();
  static AudioSource* music();
  static AudioSource* unpausableSound();
  static SoundList& sound();
  static CommonSoundSfx& commonSounds();

  // The same music goes on undisturbed unless forcePlay starts it anew. No clip: silence. Loop points count when both
  // are above 0.01 and in order; without them all of it repeats.
  static void SwitchMusic(Clip* clip, double customLoopStartTime, double customLoopEndTime, bool forcePlay = false);
  static void SwitchMusic(int musicId, bool forcePlay = false);  // of the music catalogue
  static void SwitchMusicOneShot(Clip* clip, bool forcePlay = false);
  static void PlayMusicOneShot(Clip* clip);  // once, over the music
  static void ResetMusic();                  // stops it

  static void PlayButtonSound();
  static void PlayPurchaseSound();
  static void PlayBubbleSwitchSound();
  static void PlayBubblePopSound();

  // The player's switches. Silenced music goes on unheard and is back where it would be.
  static void ResetMusicSettingsByUserData(bool musicEnabled);
  static void ResetSoundSettingByUserData(bool soundEnabled);
  static void ResetAudioSettinsByDeviceData();

  SCENE_COMPONENT(GameAudio, Component)
};
