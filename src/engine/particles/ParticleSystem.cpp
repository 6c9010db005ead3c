/*
 * Emits particles by time, by distance moved and in bursts, moves them and draws each as a quad.
 * Every update goes through Step, which first moves the living particles, then advances the clock
 * and has EmitFor work out how many Emit shall add. OnFill later reads the same list and derives
 * frame, fade and size from the share of life that has passed. What changes the list calls
 * MarkStale first. A system drawn by a CanvasParticles above it gives no sort key of its own.
 */
#include "engine/particles/ParticleSystem.h"

#include <glm/trigonometric.hpp>

#include "base/FrameLoop.h"
#include "engine/scene/VectorFields.h"

namespace Engine {

void ParticleSystem::Burst::Describe(Fields<Burst>& f) {
  f("time", &Burst::Time);
  f("count", &Burst::Count);
}

void ParticleSystem::Describe(Fields<ParticleSystem>& f) {
  f.Base<SortedGraphic>();
  f("duration", &ParticleSystem::Duration);
  f("loops", &ParticleSystem::Loops);
  f("playsAtStart", &ParticleSystem::PlaysAtStart);
  f("lifetime", &ParticleSystem::Lifetime);
  f("speed", &ParticleSystem::Speed);
  f("size", &ParticleSystem::Size);
  f("rotation", &ParticleSystem::Rotation, Write::NotZero);
  f("spin", &ParticleSystem::Spin, Write::NotZero);
  f("startColor", &ParticleSystem::StartColor);
  f("otherStartColor", &ParticleSystem::OtherStartColor);
  f("force", &ParticleSystem::Force, Write::NotZero);
  f("drift", &ParticleSystem::Drift, Write::NotZero);
  f("inWorld", &ParticleSystem::InWorld, Write::NotZero);
  f("mostParticles", &ParticleSystem::MostParticles);
  f("emits", &ParticleSystem::Emits);
  f("rate", &ParticleSystem::Rate);
  f("ratePerDistance", &ParticleSystem::RatePerDistance, Write::NotZero);
  f("bursts", &ParticleSystem::Bursts);
  f("shape", &ParticleSystem::Shape);
  f("shapeSize", &ParticleSystem::ShapeSize);
  f("direction", &ParticleSystem::Direction);
  f("spread", &ParticleSystem::Spread);
  f("sizeOverLife", &ParticleSystem::SizeOverLife);
  f("alphaOverLife", &ParticleSystem::AlphaOverLife);
  f("sprites", &ParticleSystem::Sprites);
  f("startFrame", &ParticleSystem::StartFrame, Write::NotZero);
  f("frameCycles", &ParticleSystem::FrameCycles, Write::NotZero);
  f("glows", &ParticleSystem::Glows, Write::NotZero);
  f("seed", &ParticleSystem::Seed, Write::NotZero);
}

// ---- running

template <class F>
void ParticleSystem::All(F call) {
  for (auto* system : Owner().AllBelow<ParticleSystem>()) call(*system);
}

void ParticleSystem::Play() {
  All([](ParticleSystem& system) {
    // One that already plays keeps its time and what it owes, so a second Play doesn't restart it.
    if (std::exchange(system._isPlaying, true)) return;
    system._time = system._owed = 0;
    // Without a last place, the way moved while it was stopped emits nothing.
    system._lastPlace.reset();
  });
}

void ParticleSystem::Stop() {
  // Ends only the emission; Step goes on moving the particles until their time is up.
  All([](ParticleSystem& system) { system._isPlaying = false; });
}

void ParticleSystem::Clear() {
  All([](ParticleSystem& system) { system.Particles().clear(); });
}

// Unlike Play, this starts only the system itself.
void ParticleSystem::OnEnabled() {
  if (PlaysAtStart && !_isPlaying) {
    _isPlaying = true;
    _time = _owed = 0;
    _lastPlace.reset();
  }
}

void ParticleSystem::OnUpdate() { Step(float(FrameLoop::Main().Delta())); }

void ParticleSystem::Simulate(float seconds) {
  constexpr float kStep = 1.f / 30;
  // Short steps spread the births: in a single step of 2 s all new particles would be of age 0 and
  // in one place of the clock.
  for (; seconds > 0; seconds -= kStep) Step(std::min(seconds, kStep));
}

// Marks before handing the list out, since the caller may change it. Changes made later through a
// kept reference need a mark of their own.
std::vector<Particle>& ParticleSystem::Particles() {
  MarkStale();
  return _particles;
}

void ParticleSystem::Step(float seconds) {
  if (seconds <= 0 || !IsAlive()) return;
  MarkStale();
  // Comes before the emission, so that new particles stay unmoved in the step of their birth, and
  // before the check below, so that old ones live on after Stop.
  Move(seconds);
  if (!_isPlaying) return;
  float from = _time;
  _time += seconds;
  // A step over the end is split. With a Duration of 1, a step of 0.1 from 0.95 first covers 0.95
  // to 1 with the rate for the whole 0.1 s; after the wrap, 0 to 0.05 is asked for bursts alone,
  // with 0 seconds, so the rate isn't counted twice.
  EmitFor(from, std::min(_time, Duration), seconds);
  if (_time < Duration) return;
  // The check of Duration keeps fmod from dividing by 0, which would make the time NaN.
  _time = Loops && Duration > 0 ? std::fmod(_time, Duration) : 0;
  if (Loops) {
    EmitFor(0, _time, 0);
  } else {
    _isPlaying = false;
  }
}

void ParticleSystem::EmitFor(float from, float to, float seconds) {
  vec3 place = Owner().WorldPosition();
  float moved = _lastPlace ? glm::distance(place, *_lastPlace) : 0;
  // Kept even while Emits is off, or the way moved meanwhile would be paid out at once when it
  // comes on.
  _lastPlace = place;
  if (!Emits) return;
  _owed += Rate * seconds + RatePerDistance * moved;
  int count = int(_owed);
  // The fraction is carried over: 25 per second in a step of 0.1 s gives 2 now and leaves 0.5 for
  // the next.
  _owed -= float(count);
  for (auto& burst : Bursts) {
    // The start counts and the end doesn't, so a burst on the border of two steps fires once.
    if (burst.Time >= from && burst.Time < to) count += burst.Count;
  }
  Emit(count);
}

void ParticleSystem::Move(float seconds) {
  // Goes first, so Remaining never falls below 0. One with exactly this step left is still moved
  // and drawn at the end of its life, then goes in the next step.
  std::erase_if(_particles, [=](auto& particle) { return particle.Remaining <= 0 || particle.Remaining < seconds; });
  // Force adds to the velocity and builds up; drift only shifts the place and leaves the velocity
  // as it was.
  vec3 force(Force * seconds, 0), drift(Drift, 0);
  for (auto& particle : _particles) {
    particle.Remaining -= seconds;
    particle.Velocity += force;
    particle.Position += (particle.Velocity + drift) * seconds;
    particle.Rotation += particle.Spin * seconds;
  }
}

// ---- new particles

static std::uint32_t NextRandom(std::uint32_t& state) {
  // A state of 0 would stay 0 for ever, which is why Emit seeds it before the first draw.
  state ^= state << 13;
  state ^= state >> 17;
  return state ^= state << 5;
}

float ParticleSystem::Random(vec2 range) {
  // Uses the upper 24 bits, as many as a float holds exactly, so the share stays below 1.
  return glm::mix(range.x, range.y, float(NextRandom(_random) >> 8) / float(1 << 24));
}

void ParticleSystem::Emit(int count) {
  if (!_random) {
    static std::uint32_t systems = 0;
    _random = Seed ? Seed : ++systems * 2654435761u;
  }
  // What goes beyond the limit is dropped, not owed. The count is negative if the limit was
  // lowered below the number alive.
  count = std::min(count, MostParticles - int(_particles.size()));
  if (count <= 0) return;
  MarkStale();
  const mat4& world = Owner().World();
  float scale = InWorld ? glm::length(vec3(world[0])) : 1;
  for (int i = 0; i < count; ++i) {
    vec2 at(0);
    // Half the spread to each side: a Direction of 90 with a Spread of 30 gives 75 to 105 degrees.
    float angle = glm::radians(Direction + Random({-0.5f, 0.5f}) * Spread);
    if (Shape == Form::Circle) {
      // The root spreads the points evenly over the area instead of crowding the middle; the half
      // makes ShapeSize a diameter.
      float around = glm::radians(Random({0, 360})), out = std::sqrt(Random({0, 1})) / 2;
      at = ShapeSize * out * vec2(std::cos(around), std::sin(around));
      // With a full spread, particles of a circle fly straight out from its middle.
      if (Spread >= 360) angle = around;
    } else if (Shape == Form::Rectangle) {
      // Separate statements fix the order of the draws. A Seed gives the same particles only while
      // that order stays.
      at.x = ShapeSize.x * Random({-0.5f, 0.5f});
      at.y = ShapeSize.y * Random({-0.5f, 0.5f});
    }
    Particle particle{};
    particle.Position = vec3(at, 0);
    particle.Velocity = vec3(std::cos(angle), std::sin(angle), 0) * Random(Speed);
    if (InWorld) {
      particle.Position = vec3(world * vec4(particle.Position, 1));
      // The 0 leaves out the node's place, so only its turn and scale act on the velocity.
      particle.Velocity = vec3(world * vec4(particle.Velocity, 0));
    }
    particle.Remaining = particle.Lifetime = Random(Lifetime);
    particle.Size = Random(Size) * scale;
    particle.Rotation = Random(Rotation);
    particle.Spin = Random(Spin);
    particle.Color = Pack(glm::mix(StartColor, OtherStartColor, Random({0, 1})));
    particle.Seed = NextRandom(_random);
    _particles.push_back(particle);
  }
}

// ---- pictures

std::optional<SortKey> ParticleSystem::Sorting() const {
  // Looked up at the first call and then kept.
  if (!_isInCanvas) {
    auto* canvas = Owner().GetAbove<CanvasParticles>();
    _isInCanvas = canvas && canvas->Draws(*this);
  }
  return *_isInCanvas ? std::nullopt : SortedGraphic::Sorting();
}

const mat4& ParticleSystem::Matrix() const {
  // Particles in the world already hold world positions; the node's matrix would move them twice.
  static constexpr mat4 kWorld(1);
  return InWorld ? kWorld : Owner().World();
}

void ParticleSystem::OnFill(MeshBuilder& mesh) {
  // The mesh has one picture, so the sprites must all lie on the page of the first.
  if (!Sprites.empty() && Sprites[0]) mesh.Picture = Sprites[0].Page();
  vec4 tint = Color();
  for (auto& particle : _particles) {
    float passed = particle.Lifetime > 0 ? 1 - particle.Remaining / particle.Lifetime : 1;
    vec4 color = Unpack(particle.Color) * tint;
    if (!AlphaOverLife.Keys.empty()) color.a *= AlphaOverLife.At(passed);
    float size = particle.Size * (SizeOverLife.Keys.empty() ? 1 : SizeOverLife.At(passed));
    if (color.a <= 0 || size <= 0) continue;

    Rect drawn{vec2(-0.5f), vec2(0.5f)}, uv{MeshBuilder::kPlainUv, MeshBuilder::kPlainUv};
    Brush paint = MeshBuilder::kPlain;
    if (!Sprites.empty()) {
      // Each particle has its own first picture, the same for its whole life.
      float own = float(particle.Seed >> 8) / float(1 << 24);
      float frame = glm::mix(StartFrame.x, StartFrame.y, own) + passed * FrameCycles;
      // With 4 sprites, a start of 0 and one cycle, 0.6 of the life gives 2.4, so sprite 2. The
      // limit guards against rounding up to the count.
      auto& sprite = Sprites[std::min(size_t(glm::fract(frame) * float(Sprites.size())), Sprites.size() - 1)];
      if (!sprite) continue;
      vec2 whole = sprite.Size(), longest(std::max(whole.x, whole.y));
      // The longer side of the whole sprite becomes 1: one of 100 by 50, drawn in full, reaches
      // 0.5 to each side and 0.25 up and down.
      drawn = {(sprite.Drawn().Min - whole / 2.f) / longest, (sprite.Drawn().Max - whole / 2.f) / longest};
      uv = sprite.Uv();
      paint = {};
    }
    paint.Glow = Glows ? 255 : 0;
    float angle = glm::radians(particle.Rotation);
    // The second axis is the first turned by 90 degrees; both carry the size, so corners need only
    // shares of it.
    vec2 x = vec2(std::cos(angle), std::sin(angle)) * size, y(-x.y, x.x);
    auto packed = Pack(color);
    auto corner = [&](float right, float up, float u, float v) {
      return Vertex{particle.Position + vec3(x * right + y * up, 0), {u, v}, packed, paint};
    };
    mesh.Quad(
        {corner(drawn.Min.x, drawn.Min.y, uv.Min.x, uv.Min.y), corner(drawn.Max.x, drawn.Min.y, uv.Max.x, uv.Min.y),
         corner(drawn.Max.x, drawn.Max.y, uv.Max.x, uv.Max.y), corner(drawn.Min.x, drawn.Max.y, uv.Min.x, uv.Max.y)});
  }
}

bool CanvasParticles::Draws(const ParticleSystem& system) const { return system.Owner().IsBelow(Owner()); }

}  // namespace Engine
