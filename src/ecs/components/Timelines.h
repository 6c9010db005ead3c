#pragma once
#include <functional>
#include <glm/vec3.hpp>
#include <optional>
#include <vector>

#include "base/Cancellation.h"
#include "ecs/components/Forward.h"

// Keyframe timelines: an entity has one component for each property that moves.

namespace Ecs::Components::Playfield::Timeline::Implementation {

template <class T>
struct TimelineKey {
  float Time = 0;  // in seconds from the start
  T Value{};
  Engine::Ease Ease{};  // of the way from the key before
  bool Delay = false;   // that way is a pause: nothing is set

  TimelineKey&& SetAsDelay() && {
    Delay = true;
    return std::move(*this);
  }
};

template <class T>
struct TimelineComponent {
  using Key = TimelineKey<T>;
  std::function<void(T)> Set;
  Ref<std::vector<Key>> Keys;  // the code that started the timeline may move the last one while it runs
  bool Loop = false;
  bool Reverted = false;  // runs from the last key to the first
  std::optional<CancellationSource> TokenSource;
  float CurrentTime = 0;                 // in seconds
  int CurrentKeyIndex = 0;               // where the present way begins
  std::function<void()> Kill, Complete;  // of this run alone: called once, when it ends

  static T Lerp(T start, T end, float t) { return start + (end - start) * std::clamp(t, 0.f, 1.f); }

  void Assign(std::function<void(T)> set, Ref<std::vector<Key>> keys, bool loop, bool reverted,
              std::optional<CancellationSource> tokenSource, float currentTime, int currentKeyIndex) {
    Set = std::move(set);
    Keys = std::move(keys);
    Loop = loop;
    Reverted = reverted;
    TokenSource = std::move(tokenSource);
    CurrentTime = currentTime;
    CurrentKeyIndex = currentKeyIndex;
  }
  /// The handlers stay with their own run.
  void CopyFrom(const TimelineComponent& from) {
    Assign(from.Set, from.Keys, from.Loop, from.Reverted, from.TokenSource, from.CurrentTime, from.CurrentKeyIndex);
  }
  void Recycle() {
    CopyFrom({});
    Kill = Complete = nullptr;
  }
};
using TimelineFloatComponent = TimelineComponent<float>;
using TimelineVector3Component = TimelineComponent<glm::vec3>;

namespace LocalPosition {
struct TimelineLocalPositionComponent : TimelineVector3Component {};
struct TimelineLocalPositionXComponent : TimelineFloatComponent {};
struct TimelineLocalPositionYComponent : TimelineFloatComponent {};
struct TimelineLocalPositionZComponent : TimelineFloatComponent {};
}  // namespace LocalPosition
namespace Position {
struct TimelinePositionComponent : TimelineVector3Component {};
struct TimelinePositionXComponent : TimelineFloatComponent {};
struct TimelinePositionYComponent : TimelineFloatComponent {};
struct TimelinePositionZComponent : TimelineFloatComponent {};
}  // namespace Position
/// Angles in radians.
namespace Rotation {
struct TimelineRotationXYComponent : TimelineVector3Component {};
struct TimelineRotationXYZComponent : TimelineVector3Component {};
struct TimelineRotationZComponent : TimelineVector3Component {};
}  // namespace Rotation

}  // namespace Ecs::Components::Playfield::Timeline::Implementation
