// What screens and players ask for the pictures, movements and voices of one character:
//   CharacterAssetLoader::Get(id, this, [this](auto& loader) { portrait->picture = loader.LoadPose_VS(); });
// Whatever a character doesn't have reads as null.
#pragma once
#include <functional>

#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "game/battle_model/model/game_result.h"
#include "game/characters/character_bundle.h"

struct CharacterPostMatchPoseCollection {
  Ref<Picture> winPose, losePose, drawPose;
  // Results are told from the left player's side.
  Picture* GetPose(Model::GameResult result, bool isLocalPlayer, bool isDraw2KoSame) const;
};

using CharacterAllAnimations = std::array<const AnimationData*, characterAnimationCount>;  // by state
using CharacterAudio = std::array<std::vector<Ref<Clip>>, characterAnimationCount>;

struct CharacterData;

class CharacterAssetLoader : public Component {
public:
  using Callback = std::function<void(CharacterAssetLoader&)>;

  // At once when the character was read before, else in one of the next frames; never once `owner` is gone.
  // Whoever may show another character by then has to compare `loader.charID`.
  static void Get(CharacterNameID id, Object* owner, Callback callback);

  bool ready = false;
  CharacterNameID charID = CharacterNameID::UNKNOWN;
  Ref<CharacterBundle> bundle;
  Routine RetrieveBundle(CharacterNameID inputCharID, Callback callback = nullptr);

  const CharacterData* LoadCharacterData() const;
  const AnimationData* LoadAnimation(CharacterAnimationName state) const;
  CharacterAllAnimations LoadAnimations_All() const;
  // IDLE for where fighters are picked: larger, and with all it owns.
  const AnimationData* LoadAnimation_AtEase() const;
  Picture* LoadAvatar_Main() const { return LoadPicture("_Avatar"); }
  Picture* LoadAvatar_MainInked() const { return LoadPicture("_Inked_Avatar"); }
  Picture* LoadAvatar_Unlocked() const { return LoadPicture("_Avatar_Unlocked"); }
  Picture* LoadAvatar_Locked() const { return LoadPicture("_Avatar_Locked"); }  // a dark shape
  Picture* LoadAvatar_Photo() const { return LoadPicture("_Avatar_Photo"); }
  Picture* LoadPose_VS() const { return LoadPicture("_Pose_VS"); }
  Picture* LoadPose_Dynamic() const { return LoadPicture("_Pose_Dynamic"); }
  Picture* LoadPose_LoseInked() const { return LoadPicture("_Pose_Lose_Inked"); }
  CharacterPostMatchPoseCollection LoadPoseCollection() const;
  std::vector<Ref<Clip>> LoadAudio(CharacterAnimationName state) const;
  CharacterAudio LoadAudio_All() const;

  // Art of its way of playing, and of its clan.
  static Picture* LoadResource_CharacterStatType(CharacterNameID charNameID, bool left);
  static Picture* LoadResource_CharacterStatTypeIcon(CharacterNameID charNameID);
  static Picture* LoadResource_CharacterStatTypeDetailed(CharacterNameID charNameID);
  static Picture* LoadResource_GalleryBackground(CharacterClan clan);

  void OnDestroy() override;

private:
  Picture* LoadPicture(const char* kind) const;

  SCENE_COMPONENT(CharacterAssetLoader, Component)
};
