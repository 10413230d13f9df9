// Follows a match from what its two devices told each other, as a third one would that belongs to neither. It takes the
// shots for what they are, and nobody's word for his rings.
#pragma once
#include <array>
#include <optional>

#include "game/battle_model/model/headless_match.h"

namespace Model {

class Umpire : public Object {
public:
  Umpire(CharacterNameID one, CharacterNameID two);
  void Hear(Player who, const PeerAction& action, float time);  // seconds since the first bubbles were dealt
  int Bubbles(Player who) const;                                // when one side was beaten, or else now

private:
  Model_Events events;
  Model_Presentation view;
  Model_Records records;
  Model_Core model;
  std::array<Peer_Trust, 2> trusts;
  std::optional<std::array<int, 2>> atEnd;
  int steps = 0;
};

}  // namespace Model
