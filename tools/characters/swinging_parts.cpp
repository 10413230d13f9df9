// Lets hats, fins, capes and legs swing after the body: each part is a spring driven by the body's speed.
#include <numeric>

#include "tools/characters/movements.h"
#include "tools/characters/rig.h"

namespace {

struct Spring {
  double at = 0, speed = 0;
  void Step(double target, double seconds, double stiffness = 420, double drag = 16) {
    speed += ((target - at) * stiffness - speed * drag) * seconds;
    at += speed * seconds;
  }
};

struct Speeds {  // in degrees per second; `down` in units per second
  double turn, down, hand;
};
double TurnOf(const Pose& p) { return p[Part::Root].turn + p[Part::Body].turn + p[Part::Head].turn; }
double HeightOf(const Pose& p) { return p[Part::Root].y + p[Part::Body].y; }
Speeds SpeedsFrom(const Pose& a, const Pose& b, double seconds) {
  return {(TurnOf(b) - TurnOf(a)) / seconds, (HeightOf(b) - HeightOf(a)) / seconds,
          (b.armBack.shoulder + b.armBack.elbow - a.armBack.shoulder - a.armBack.elbow) / seconds};
}

class SwingingParts {
public:
  void Step(const Speeds& v, double seconds) {
    hat.Step(-0.035 * v.turn, seconds), hatLift.Step(std::clamp(-0.05 * v.down, -12., 4.), seconds);
    fins.Step(-0.05 * v.turn, seconds), finLift.Step(std::clamp(0.1 * v.down, -24., 24.), seconds, 300, 12);
    cape.Step(-0.06 * v.turn, seconds, 160, 9), capeLift.Step(0.06 * v.down, seconds, 160, 9);
    legs.Step(-0.04 * v.turn, seconds), legLift.Step(std::clamp(0.12 * v.down, -20., 26.), seconds);
    tail.Step(std::clamp(0.09 * v.turn - 0.08 * v.down, -18., 18.), seconds, 180, 10);
    tailFin.Step(std::clamp(0.16 * v.turn - 0.14 * v.down, -30., 30.), seconds, 110, 8);
    prop.Step(std::clamp(-0.03 * (v.hand + v.turn), -40., 40.), seconds, 240, 11);
  }

  void Pull(Pose& p, const Fighter& f) const {
    p[Part::Hat].turn += hat.at, p[Part::Hat].y += hatLift.at;
    Move& sits = p[Part::Hat];
    sits.turn *= f.hatSway, sits.x *= f.hatSway, sits.y *= f.hatSway;
    p[Part::FinBack].turn += fins.at + finLift.at, p[Part::FinFront].turn += fins.at - finLift.at;
    p[Part::Back].turn += (cape.at + capeLift.at) * f.backSway;
    constexpr std::pair<Part, double> sides[] = {{Part::Leg1, 1},       {Part::Leg2, 0.6}, {Part::Leg3, 0},
                                                 {Part::Leg4, -0.6},    {Part::Leg5, -1},  {Part::Leg1Back, 0.8},
                                                 {Part::Leg5Back, -0.8}};
    for (auto [leg, side] : sides) p[leg].bend += legs.at + legLift.at * side;
    p[Part::Tail].bend += tail.at, p[Part::TailFin].turn += tailFin.at;
    p.armBack.hold += prop.at;
  }

private:
  Spring hat, hatLift, fins, finLift, cape, capeLift, legs, legLift, tail, tailFin, prop;
};

}  // namespace

std::vector<Pose> FramesOf(const Movement& m, const Fighter& f) {
  constexpr double step = 1 / 240.;
  std::vector<Pose> frames;
  SwingingParts swinging;
  double length = std::accumulate(m.frames.begin(), m.frames.end(), 0.);
  // A loop is simulated three times, and only the last time is used: by then its end matches its start.
  for (int turn = m.loops ? 0 : 2; turn < 3; turn++) {
    double now = 0, start = 0;
    for (double shown : m.frames) {
      double look = start + std::min(shown / 2, 0.04);
      for (; now < look; now += step) swinging.Step(SpeedsFrom(m.at(now), m.at(now + step), step), step);
      if (turn == 2) {
        frames.push_back(m.at(look));
        swinging.Pull(frames.back(), f);
      }
      start += shown;
    }
    for (; now < length; now += step) swinging.Step(SpeedsFrom(m.at(now), m.at(now + step), step), step);
  }
  return frames;
}
