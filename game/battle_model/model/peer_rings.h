// An online opponent's rings. Their device knows them best, and the copy here may differ after a late or lost shot: so
// it is put right by what they tell. But words alone neither fill rings nor colour them; what they add has to follow
// from shots seen here.
#pragma once
#include <array>
#include <vector>

namespace Model {

class Model_Core;

class Peer_Rings {  // one for each match
public:
  using Kinds = std::array<std::vector<int>, 3>;  // of all slots; outer, middle, inner ring

  // A shot on its way makes the rings differ for a moment: only what stays different is put right, but all at the end.
  bool PutRight(Model_Core& model, const Kinds& told, bool atEnd);  // false when no rings are like that

private:
  std::array<std::vector<float>, 3> differsSince;  // by slot: the match's time, or -1
  float added = 0;                                 // hits that the copy takes only because they said so, lately
  int shotsCounted = 0;
};

}  // namespace Model
