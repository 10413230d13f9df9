// All that one character brings: `Get<CharacterBundle>("characters/ika_artist")`. Reading it takes no screen, and its
// pictures come to the graphics card when first drawn.
//
// Names of pictures begin with the character's own ("Ika_Artist"):
//   _Avatar, _Inked_Avatar, _Avatar_Unlocked, _Avatar_Photo, _Avatar_Locked: square, facing right
//   _Pose_VS, _Pose_Dynamic, _Pose_Win, _Pose_Lose, _Pose_Draw: 430 x 400, feet on the pivot, facing right
//   _Pose_Lose_Inked: takes the place of a frame
// All frames are as large as each other and face left. Their middle is the middle of the whirlpool that the character
// stands in: 400 units of the interface wide and high, the feet 70 below the middle.
#pragma once
#include "game/characters/animation_data.h"

class CharacterBundle : public Asset {
public:
  static std::string PathOf(CharacterNameID id);  // "characters/ika_artist"

  CharacterNameID character = CharacterNameID::UNKNOWN;

  // By name, as the game asks for them; null when the character has none.
  Picture* FindPicture(const std::string& name) const;                // "Ika_Artist_Pose_VS"
  const AnimationData* FindAnimation(const std::string& name) const;  // "ATTACK_CHARGE"
  const std::string* FindText(const std::string& name) const;         // "Ika_Artist_Idle_Audio_Bundle.g"
  const AnimationData& AtEase() const { return atEase; }              // IDLE for where fighters are picked

private:
  friend std::unique_ptr<CharacterBundle> LoadAsset(const std::string& path, CharacterBundle*);
  std::map<std::string, AnimationData> animations;
  AnimationData atEase;
  std::map<std::string, std::string> texts;
};
std::unique_ptr<CharacterBundle> LoadAsset(const std::string& path, CharacterBundle*);
