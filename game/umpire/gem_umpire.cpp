// Follows the matches for gems, and tells the server who has bubbles left when their players disagree.
#include <mutex>
#include <nlohmann/json.hpp>

#include "game/battle_model/model/model_constants.h"
#include "game/battle_model/model/umpire.h"
#include "server/protocol/match_messages.h"
#include "server/watched_match.h"

using Backend::Json;
using Backend::WatchedMatch;
using Choice = WatchedMatch::Choice;
using Model::PeerAction;
using Kind = PeerAction::Kind;

static std::optional<PeerAction> ActionIn(const Json& said) try {
  auto number = [&](const char* name) { return Backend::IntegerOf(said, name); };
  auto holds = [&](Kind kind) { return PeerAction{kind, {number("loadedBubble"), number("spareBubble")}}; };
  switch (number("msg_id")) {
    case MsgType_TargetBubblesPopulated: return holds(Kind::FirstBubbles);
    case MsgType_Shoot:
      return PeerAction{Kind::Shot,
                        {number("aimTarget"), number("shotBubble"), number("loadedBubble"), number("spareBubble")}};
    case MsgType_Switch: return holds(Kind::Switch);
    case MsgType_GameResult: return PeerAction{Kind::Result, {number("result")}};
    case MsgType_StunBreak: {
      PeerAction broken = holds(Kind::StunBreak);
      broken.value = said.at("revengeSuperLevel").get<float>();
      return broken;
    }
    case MsgType_RevengeSuper: return PeerAction{Kind::RevengeSuper, {number("bubbleType"), number("state")}};
    case MsgType_BattleEnhancer:
      return PeerAction{Kind::BattleEnhancer, {number("type"), number("level"), number("state")}};
    default: return {};
  }
} catch (const std::exception&) {  // games ignore it too
  return {};
}

namespace {

class Umpire : public Backend::GemUmpire {
public:
  Umpire(const std::array<Choice, 2>& choices)
      : umpire(std::in_place, FighterOf(choices[0]), FighterOf(choices[1]), choices[0].seconds) {}

  void Hear(bool byGuest, const Json& said, float time) override {
    const auto action = ActionIn(said);
    std::lock_guard lock(mutex);
    if (umpire && action) umpire->Hear(byGuest ? Model::Player::Two : Model::Player::One, *action, time);
  }

  std::array<int, 2> CountBubbles() override {
    std::lock_guard lock(mutex);
    if (umpire) counted = umpire->CountBubbles();
    umpire.reset();
    return counted;
  }

private:
  static CharacterNameID FighterOf(const Choice& choice) { return CharacterNameID{choice.fighter}; }

  std::mutex mutex;
  std::optional<Model::Umpire> umpire;  // until he has counted
  std::array<int, 2> counted{};
};

std::shared_ptr<Backend::GemUmpire> CallUmpire(const std::array<Choice, 2>& choices) {
  return std::make_shared<Umpire>(choices);
}

bool Ignores(const Choice& choice) {
  const CharacterNameID fighter{choice.fighter};
  const auto& lengths = Model::Model_Constants::GameDurationOptions;
  return NameOf(fighter).empty() || fighter == CharacterNameID::UNKNOWN || choice.seconds < 0 ||
         (choice.seconds > 0 && std::ranges::find(lengths, choice.seconds) == std::end(lengths));
}

}  // namespace

ANSWER(WatchedMatch::callUmpire, CallUmpire)
ANSWER(WatchedMatch::ignores, Ignores)
