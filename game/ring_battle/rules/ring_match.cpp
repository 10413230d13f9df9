#include "game/ring_battle/rules/ring_match.h"

#include <algorithm>

namespace Model {

RingMatch::RingMatch(const RingSetup& given, RingEvents& events)
    : setup(given), events(events), random(static_cast<uint64_t>(given.match.seed)) {
  for (Player who : {Player::One, Player::Two}) {
    RingSide& side = Own(who);
    side.id = who;
    side.x = (who == Player::One) == setup.match.flipped ? 1 : -1;
    side.setup = who == Player::One ? setup.match.player : setup.match.opponent;
  }
  if (setup.match.gameMode >= GameMode::ADVENTURE_NORMAL && setup.match.gameMode <= GameMode::ADVENTURE_EXTREME)
    Own(Player::Two).hand = RingHand::Computer;
  else if (setup.match.remoteOpponent) Own(Player::Two).hand = RingHand::Peer;
}

RingMatch::~RingMatch() = default;

void RingMatch::Begin() {
  if (phase != RingPhase::Waiting) return;
  Enter(RingPhase::Filling);
  if (setup.match.gameMode != GameMode::ADVENTURE_PUZZLE) Fill(Own(Player::One), setup.match.player.grid);
  Fill(Own(Player::Two), setup.match.opponent.grid);
}

void RingMatch::Enter(RingPhase next) {
  phase = next;
  events.OnPhase.Raise(next);
}

void RingMatch::Fill(RingSide& side, const JSONGridData& grid) {
  const std::array cells = {&grid.ring_3, &grid.ring_2, &grid.ring_1};
  for (size_t ring = 0; ring < 3; ++ring) {
    for (int slot = 0; slot < RING_SHAPES[ring].slots; ++slot) {
      const size_t i = static_cast<size_t>(slot);
      static constexpr std::array<std::string_view, 6> LETTERS = {"R", "B", "Y", "P", "O", "G"};
      const auto letter = i < cells[ring]->size() ? std::ranges::find(LETTERS, (*cells[ring])[i]) : LETTERS.end();
      side.Ring(static_cast<int>(ring))[i] = {
          letter == LETTERS.end() ? BubbleTypes::Blue : BubbleTypes(letter - LETTERS.begin() + 1),
          RING_SHAPES[ring].Angle(slot)};
    }
  }
}

void RingMatch::Step() {
  ++steps;
  if (phase == RingPhase::Filling) {
    for (RingSide& side : sides) {
      side.ready = true;
      side.queue.loaded = BubbleTypes::Red;
      side.queue.next = BubbleTypes::Blue;
    }
    Enter(RingPhase::Playing);
  }
  while (!asked.empty()) {
    const auto [who, intent] = asked.front();
    asked.pop_front();
    Do(Own(who), intent);
  }
  for (RingSide& side : sides) side.reloadLeft = std::max(0.0f, side.reloadLeft - STEP);
  for (auto& shot : shots) Fly(*shot);
  std::erase_if(shots, [](auto& shot) { return shot->state == RingShot::State::Gone; });
}

void RingMatch::Do(RingSide& side, RingIntent intent) {
  using Kind = RingIntent::Kind;
  if (intent.kind == Kind::Aim) {
    side.aim = std::clamp(intent.value, 0, LANES - 1);
    side.charging = side.CanShoot();
  }
  if (intent.kind == Kind::StopAiming) side.aim = -1, side.charging = false;
  if (intent.kind == Kind::Switch) std::swap(side.queue.loaded, side.queue.next);
  if (intent.kind == Kind::Shoot && side.charging) Fire(side);
}

void RingMatch::Fire(RingSide& side) {
  auto shot = std::make_unique<RingShot>();
  shot->number = ++lastShot;
  shot->shooter = side.id;
  shot->x = side.x;
  shot->lane = side.aim;
  shot->fired = shot->kind = side.queue.loaded;
  side.aim = -1;
  side.charging = false;
  side.reloadLeft = side.reloadTime = 1.96f;
  shots.push_back(std::move(shot));
  events.OnShot.Raise(*shots.back());
}

void RingMatch::Fly(RingShot& shot) {
  shot.age += STEP;
  const int ring = EndOfLane(shot.lane).ring;
  const float end = ring < 0 ? RING_HEART : LengthTo(WayMark::End, ring);
  if (shot.age * SHOT_SPEED < end) return;
  shot.state = RingShot::State::Gone;
  events.OnBurst.Raise(shot, shot.Place().at);
}

int RingMatch::ShotsLeft() const {
  const int limit = setup.shotLimit > 0 ? setup.shotLimit : setup.match.stage + 2;
  return setup.match.gameMode == GameMode::ADVENTURE_PUZZLE ? limit - Side(Player::One).shots : 0;
}

}  // namespace Model
