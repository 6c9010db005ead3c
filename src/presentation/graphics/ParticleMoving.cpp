/*
 * Emits particles and steers them so that they reach a target node when their lives end. Each late
 * update asks TargetFor for a particle's goal, chosen by its seed and carried over from the
 * target's view into that of the emitter, and sets the velocity from the way and time left. The
 * emitting tasks run beside this and end by watching the particle count and the remaining lives,
 * so they need the component to stay enabled or else finish early.
 */
#include "presentation/graphics/ParticleMoving.h"

#include <glm/geometric.hpp>

#include "base/FrameLoop.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/VectorFields.h"
#include "engine/ui/Canvas.h"

namespace Common {
using Engine::Rect;
using Engine::vec2;
using Engine::vec3;
using Engine::vec4;

// ---- targets

static std::uint32_t NextRandom(std::uint32_t& state) {
  // A xorshift step: a state of zero would stay zero for good, so the caller must pass another
  // value.
  state ^= state << 13;
  state ^= state >> 17;
  return state ^= state << 5;
}

vec3 ParticleMovingTarget::GetWorldRectTransformRandomPosition(std::uint32_t seed) const {
  // Just the low byte counts, so seeds 7 and 263 give the same point. Zero is swapped for all
  // ones, as the generator could not leave it.
  std::uint32_t state = seed & 255 ? seed & 255 : ~0u;
  // The first draw is thrown away: from a state of 255 or less it stays below 1/64 of the full
  // range, which would crowd the points at one edge.
  NextRandom(state);
  // The upper 23 bits fit a float exactly, so the share is at least 0 and stays below 1.
  auto share = [&] { return float(NextRandom(state) >> 9) / float(1 << 23); };
  float x = share(), y = share();
  Rect area = Owner().Bounds();
  // A w of 0 turns and scales the corners without moving them; the node's position is added once,
  // at the end.
  vec3 from(Owner().World() * vec4(area.Min, 0, 0)), to(Owner().World() * vec4(area.Max, 0, 0));
  vec3 middle = Owner().WorldPosition();
  return middle + vec3(glm::mix(from.x, to.x, x), glm::mix(from.y, to.y, y), 0);
}

namespace {
/// How a node is seen: through a camera, or none when it lies on the screen itself.
const Engine::Camera* CameraOf(const Engine::Node& node) {
  if (auto* canvas = Engine::Canvas::Around(node)) {
    // The root canvas decides for the nested ones. One that stands in the world is seen like any
    // other node, by the first enabled camera that shows its layer.
    auto& root = canvas->Root();
    if (root.Where() != Engine::Canvas::Place::World) return root.ViewCamera();
  }
  for (auto& camera : Engine::Camera::Enabled()) {
    if (camera->Layers() >> node.Layer & 1) return camera.Get();
  }
  return nullptr;
}
}  // namespace

vec3 ParticleMoving::TargetFor(std::uint32_t seed) const {
  if (!_target) return vec3(0);
  auto* area = _target->Get<ParticleMovingTarget>();
  vec3 place = area && _targetType == TargetType::RectTransform ? area->GetWorldRectTransformRandomPosition(seed)
                                                                : _target->WorldPosition();
  auto *from = CameraOf(*_target), *to = CameraOf(Owner());
  // Within one view the world position can be used as it is, unless the way through the screen is
  // asked for.
  if (from == to && _targetSpace == Space::World) return place;
  // Without a camera the node's position already is a screen position.
  vec2 screen(from ? from->WorldToScreen(place) : place);
  vec3 own = Owner().WorldPosition();
  // The screen point is taken back into the world at the emitter's own depth, so the particles
  // stay in its plane.
  return to ? to->ScreenToWorld(vec3(screen, to->WorldToScreen(own).z)) : vec3(screen, own.z);
}

// ---- flying

void ParticleMoving::Describe(Fields<ParticleMoving>& f) {
  f("_target", &ParticleMoving::_target).Hidden();
  f("_targetType", &ParticleMoving::_targetType);
  f("_targetSpace", &ParticleMoving::_targetSpace);
  f("_keepZ", &ParticleMoving::_keepZ);
  f("_destroyDistance", &ParticleMoving::_destroyDistance);
  f("_targetMovingOverLifetime", &ParticleMoving::_targetMovingOverLifetime);
  f("_emissionMode", &ParticleMoving::_emissionMode);
  f("_default", &ParticleMoving::_default);
  f("_defaultCurve", &ParticleMoving::_defaultCurve);
  f("_defaultBursts", &ParticleMoving::_defaultBursts);
}
void EmitSettings::Describe(Fields<EmitSettings>& f) {
  f("ParticlesCount", &EmitSettings::ParticlesCount);
  f("Delay", &EmitSettings::Delay);
  f("GroupsCount", &EmitSettings::GroupsCount);
}
void EmitCurveSettings::Describe(Fields<EmitCurveSettings>& f) {
  f("ParticlesAmount", &EmitCurveSettings::ParticlesAmount);
  f("Duration", &EmitCurveSettings::Duration);
}
void EmitBurstSettings::Describe(Fields<EmitBurstSettings>& f) { f("bursts", &EmitBurstSettings::bursts); }

Engine::ParticleSystem& ParticleMoving::System() const {
  if (!_system) _system = Owner().GetOrAdd<Engine::ParticleSystem>();
  return *_system;
}

void ParticleMoving::OnLateUpdate() {
  if (!System().Count()) return;
  float depth = Owner().WorldPosition().z;
  for (auto& particle : System().Particles()) {
    vec3 target = TargetFor(particle.Seed);
    if (_keepZ) target.z = depth;
    vec3 way = target - particle.Position;
    // Leaving here at zero remaining life also protects the division by it below. Setting it to 0
    // is the sign by which WaitUntilSomeFinished knows an arrival.
    if (glm::length(way) < _destroyDistance || particle.Remaining <= 0) {
      particle.Remaining = 0;
      continue;
    }
    // At this speed it arrives just as its life ends.
    float age = 1 - particle.Remaining / particle.Lifetime;
    float blend = _targetMovingOverLifetime.Keys.empty() ? 1 : _targetMovingOverLifetime.At(age);
    // With 100 units to go and 0.5 seconds left the speed becomes 200 per second. It is worked out
    // anew in each update, so a moving target is still met.
    particle.Velocity = glm::mix(particle.Velocity, way / particle.Remaining, blend);
  }
}

// ---- emitting

Task<> ParticleMoving::Emit(CancellationToken token) {
  switch (_emissionMode) {
    case EmissionMode::Constant: return Emit(_default.ParticlesCount, std::move(token));
    case EmissionMode::Curve: return EmitCurve(_defaultCurve, std::move(token));
    case EmissionMode::Burst: return EmitBurst(_defaultBursts, std::move(token));
  }
  return {};
}

Task<> ParticleMoving::Emit(int particlesCount, CancellationToken token) {
  if (particlesCount < 1) co_return;
  int before = System().Count();
  System().Emit(particlesCount);
  // If 4 fly in a system that holds 6, asking for 5 adds 2, and the wait is for a count of 6, not
  // 9.
  int emitted = System().Count() - before;  // a full system takes no more
  if (emitted > 0) co_await WaitUntilSomeFinished(before + emitted, std::move(token));
}

Task<> ParticleMoving::EmitGroups(EmitSettings settings, CancellationToken token) {
  if (settings.ParticlesCount < 1) co_return;
  for (int group = 0; group < settings.GroupsCount; ++group) {
    System().Emit(settings.ParticlesCount);
    // The pause follows the last group too, so the next burst keeps its distance from this one.
    co_await Delay(std::max(settings.Delay, 0.f), token);
  }
}

Task<> ParticleMoving::EmitGroup(EmitSettings settings, CancellationToken token) {
  co_await EmitGroups(settings, token);
  co_await WaitUntilFinished(token);
}

Task<> ParticleMoving::EmitCurve(EmitCurveSettings settings, CancellationToken token) {
  if (settings.Duration <= 0) co_return;
  for (float time = 0; time < 1;) {
    System().Emit(int(std::nearbyint(settings.ParticlesAmount.At(time))));
    // Time runs as a share of the duration: at 60 frames a second and 0.5 seconds each frame adds
    // 1/30.
    time += float(FrameLoop::Main().Delta()) / settings.Duration;
    co_await NextFrame(token);
  }
  co_await WaitUntilFinished(token);
}

Task<> ParticleMoving::EmitBurst(EmitBurstSettings burstSettings, CancellationToken token) {
  for (auto& burst : burstSettings.bursts) co_await EmitGroups(burst, token);
  co_await WaitUntilFinished(token);
}

Task<> ParticleMoving::WaitUntilFinished(CancellationToken token) {
  // At least one frame passes, even when nothing is flying.
  do {
    co_await NextFrame(token);
  } while (IsFlying());
}

Task<> ParticleMoving::WaitUntilSomeFinished(int count, CancellationToken token) {
  // A count above the system's limit could not be reached and the wait would not end.
  count = std::min(count, System().MostParticles);
  auto isThere = [&] { return !IsActiveAndEnabled() || System().Count() >= count; };
  while (!isThere()) co_await NextFrame(token);
  auto hasArrived = [](auto& particle) { return particle.Remaining <= 0; };
  do {
    // Either sign is enough: the count falls when a particle is gone, but new ones may hide that,
    // so a spent life is looked for as well.
    co_await NextFrame(token);
  } while (IsFlying() && System().Count() >= count && !std::ranges::any_of(System().Particles(), hasArrived));
}

}  // namespace Common
