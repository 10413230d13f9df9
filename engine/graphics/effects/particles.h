// Plays an effect at its node: bursts, splats, sparks. `PlayEffect("Pop", place)` does it without a node of your own.
#pragma once
#include "engine/graphics/drawable.h"
#include "engine/graphics/effects/particle_effect.h"

class Particles : public Drawable {
public:
  Ref<ParticleEffect> effect;  // a new one begins with the next Play
  bool playsAtOnce = true;     // each time it is enabled
  bool loops = false;          // also when the effect itself doesn't
  float duration = 0;          // of throwing; 0: the effect's own length
  Color color;                 // tints all of it
  float speed = 1;
  bool realTime = false;  // goes on while the game stands still

  void Play();  // from the start; what still flies goes on
  void PlayIfIdle();
  void Stop();   // throws no more; what flies goes on to its end
  void Clear();  // nothing is left
  bool Running() const { return throwing || !flying.empty(); }
  bool Throwing() const { return throwing; }
  float Elapsed() const { return elapsed; }  // since the start, or since the last round of a loop
  float Length() const { return duration > 0 || !effect ? duration : effect->length; }  // also when never shown

  void OnEnable() override;
  void OnDisable() override;
  void Draw(Painter& painter) override;
  void Advance(float seconds);  // once a frame

private:
  struct Flying {
    uint16_t emitter;
    Ref<Picture> picture;
    Color color;
    Vec2 place, speed;  // in the world, or around the node for those that follow it
    float angle, spin, size, flutter;
    float age, life;
  };
  void Throw(uint16_t emitter, int count, const Placement& from);
  void ThrowDue(float before, float until, float seconds);
  bool RunCalls(float before, float until);  // false when one of them ended or restarted this
  void Move(float seconds);

  Ref<ParticleEffect> shown;   // what was played last; `effect` may have changed since
  std::vector<Flying> flying;  // by emitter
  std::vector<float> owed;     // parts of a particle, for each emitter with a rate
  float elapsed = 0;
  bool throwing = false;
  uint32_t turn = 0;  // counts how often it was started

  SCENE_COMPONENT(Particles, Drawable)
};

// On a pooled node that goes back by itself when all is over. `way`: degrees by which the effect is turned.
Particles* PlayEffect(const std::string& effect, Vec2 place, int order = 0, Color color = {}, float scale = 1,
                      float way = 0);
