#include "engine/graphics/effects/particles.h"

#include "engine/core/frame.h"
#include "engine/core/global.h"
#include "engine/core/random.h"
#include "engine/graphics/material.h"
#include "engine/graphics/painter.h"

static Global<std::vector<Ref<Particles>>> active;

static const FrameHook advance(FramePlace::Particles, [] {
  for (auto& particles : std::vector(*active))
    if (particles && particles->Working())
      Guard(particles.Get(), "Advance", [&] { particles->Advance(particles->realTime ? now.realDelta : now.delta); });
});

void Particles::OnEnable() {
  Drawable::OnEnable();
  active->push_back(this);
  if (playsAtOnce) Play();
}

void Particles::OnDisable() {
  std::erase(*active, Ref<Particles>(this));
  Clear();
  Drawable::OnDisable();
}

void Particles::Play() {
  startCount++;
  if (!(shown == effect)) particles.clear();
  shown = effect;
  elapsed = 0, emitting = bool(effect);
  if (effect) fractions.assign(effect->emitters.size(), 0);
}

void Particles::PlayIfIdle() {
  if (!Running()) Play();
}

void Particles::Stop() { emitting = false; }

void Particles::Clear() {
  emitting = false;
  particles.clear();
}

// ---- Emitting

void Particles::Emit(uint16_t index, int count, const Placement& from) {
  const auto& emitter = shown->emitters[index];
  float scale = emitter.follow ? 1 : from.up.Length(), turned = 0;
  if (!emitter.follow) turned = std::atan2(from.right.y, from.right.x) * float(180 / M_PI);
  auto after = std::ranges::upper_bound(particles, index, {}, &Particle::emitter);
  std::vector<Particle> emitted;
  for (int i = 0; i < count; i++) {
    Ref<Picture> picture = OneOf(emitter.pictures);
    if (!picture) continue;
    float way = emitter.way.Pick() * float(M_PI / 180);
    Vec2 ahead{std::cos(way), std::sin(way)};
    Vec2 place = ahead * emitter.away.Pick() + emitter.area * Vec2{Random(-0.5f, 0.5f), Random(-0.5f, 0.5f)};
    Vec2 speed = ahead * emitter.speed.Pick();
    if (!emitter.follow) place = from * place, speed = from * speed - from.origin;
    emitted.push_back({index, picture, OneOf(emitter.colors), place, speed, emitter.turn.Pick() + turned,
                       emitter.spin.Pick(), emitter.size.Pick() * scale, emitter.flutter.Pick(), 0,
                       std::max(emitter.life.Pick(), 0.01f)});
  }
  particles.insert(after, emitted.begin(), emitted.end());
}

void Particles::EmitDue(float before, float until, float seconds) {
  Placement from = node->World();
  for (uint16_t i = 0; i < shown->emitters.size(); i++) {
    const auto& emitter = shown->emitters[i];
    int count = emitter.start >= before && emitter.start < until ? emitter.count : 0;
    if (emitter.rate > 0 && until > emitter.start) {
      fractions[i] += emitter.rate * std::min(seconds, until - emitter.start);
      int whole = int(fractions[i]);
      fractions[i] -= float(whole), count += whole;
    }
    if (count > 0) Emit(i, count, from);
  }
}

bool Particles::RunCalls(float before, float until) {
  uint32_t started = startCount;
  for (size_t i = 0; i < shown->calls.size(); i++) {
    const auto& call = shown->calls[i];
    if (call.time < before || call.time >= until) continue;
    Ref<Particles> self = this;
    Guard(this, call.method.c_str(), [&] { CallByName(*node, call.method, call.number); });
    if (!self || started != startCount || !shown) return false;
  }
  return true;
}

// ---- Moving and drawing

void Particles::Move(float seconds) {
  if (particles.empty()) return;
  Placement here = node->World();
  float scale = here.up.Length();
  for (Particle& each : particles) {
    const auto& emitter = shown->emitters[each.emitter];
    each.age += seconds;
    each.speed += emitter.gravity * ((emitter.follow ? 1 : scale) * seconds);
    if (emitter.drag > 0) each.speed *= std::exp(-emitter.drag * seconds);
    each.place += each.speed * seconds;
    each.angle += each.spin * seconds;
    if (emitter.swirl != 0) {
      Placement around = Placement::Of({}, emitter.swirl * seconds, {1, 1});
      Vec2 center = emitter.follow ? Vec2() : here.origin;
      each.place = center + around * (each.place - center);
      each.speed = around * each.speed;
    }
  }
  std::erase_if(particles, [](const Particle& each) { return each.age >= each.life; });
}

void Particles::Advance(float seconds) {
  if (!shown) return Clear();
  seconds *= speed;
  Move(seconds);
  if (!emitting) return;
  float length = std::max(Length(), 0.001f), before = elapsed;
  elapsed += seconds;
  while (elapsed >= length) {
    EmitDue(before, length, length - before);
    if (!RunCalls(before, length)) return;
    if (!loops && !shown->loops) {
      elapsed = length, emitting = false;
      return;
    }
    elapsed -= length, before = 0;
  }
  EmitDue(before, elapsed, elapsed - before);
  RunCalls(before, elapsed);
}

void Particles::Draw(Painter& painter) {
  if (particles.empty() || !shown) return;
  static const Material& glowing = *[] {
    auto material = new Material;
    material->glow = 1;
    return material;
  }();
  Placement here = node->World();
  for (const Particle& each : particles) {
    const auto& emitter = shown->emitters[each.emitter];
    float share = each.age / each.life, size = each.size * emitter.grow.At(share);
    Color tint = (each.color * color).Faded(emitter.fade.At(share));
    if (size <= 0 || tint.a <= 0 || !each.picture) continue;
    float angle = each.angle;
    if (emitter.along) angle += std::atan2(each.speed.y, each.speed.x) * float(180 / M_PI);
    float width = each.flutter == 0 ? size : size * std::cos(each.age * each.flutter * float(2 * M_PI));
    Placement place = Placement::Of(each.place, angle, {width, size});
    painter.Use(emitter.glow ? &glowing : nullptr);
    painter.Quad(emitter.follow ? here * place : place, each.picture->BoxAroundPivot(), *each.picture, tint);
  }
  painter.Use(nullptr);
}

// ---- Pooled copies

struct EffectPool {
  Ref<Node> holder;
  std::vector<Ref<Particles>> copies;
};
static Global<EffectPool> pool;

static const FrameHook putBack(FramePlace::Layout, [] {
  for (auto& copy : pool->copies)
    if (copy && copy->node->Active() && !copy->Running()) copy->node->SetActive(false);
});

static Particles* FreeCopy() {
  std::erase_if(pool->copies, [](auto& copy) { return !copy; });
  for (auto& copy : pool->copies)
    if (!copy->node->Active()) return copy.Get();
  if (!pool->holder) pool->holder = new Node("Effects");
  auto copy = (new Node("Effect", pool->holder.Get(), false))->Add<Particles>();
  pool->copies.push_back(copy);
  return copy;
}

Particles* PlayEffect(const std::string& effect, Vec2 place, int order, Color color, float scale, float way) {
  Particles* copy = FreeCopy();
  copy->effect = Get<ParticleEffect>(effect);
  copy->order = order, copy->color = color, copy->realTime = false;
  copy->node->position = place, copy->node->angle = way, copy->node->scale = {scale, scale};
  copy->node->SetActive(true);
  return copy;
}

SCENE_NAMES(Particles, effect, playsAtOnce, loops, duration, color, speed, realTime, Play, PlayIfIdle, Stop, Clear)
