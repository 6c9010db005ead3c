#pragma once
#include <limits>

#include "base/Errors.h"
#include "base/Task.h"
#include "ecs/PlayField.h"
#include "ecs/components/Timelines.h"
#include "engine/motion/Tween.h"

// Timelines move or turn something along timed keys; they run with the ticks of the level. An entity has at most one of
// each kind: a new one takes the place of the old one. Tweens may run beside them.

namespace Features::Playfield::Timeline {

template <class T>
using TimelineKey = ::Ecs::Components::Playfield::Timeline::Implementation::TimelineKey<T>;
template <class T>
using TimelineRun = ::Ecs::Components::Playfield::Timeline::Implementation::TimelineComponent<T>;
template <class T>
using TimelineKeys = std::vector<TimelineKey<T>>;

/// The time of a first key that begins at once and where things stand.
inline constexpr float FromHere = -std::numeric_limits<float>::infinity();

struct TimelineOptions {
  bool Loop = false;  ///< until its token is cancelled
  std::function<void()> OnKill = {}, OnComplete = {};
};

/// Times that don't begin at 0 or don't rise.
class InvalidTimelineKeysException : public Error {
  using Error::Error;
};
template <class T>
void ValidateTimelineKeys(const TimelineKeys<T>& keys);

// ---- to start one. A cancelled token ends it where it is.

void ApplyTimelinePosition(PlayFieldEntity& entity, Engine::Node& target, TimelineKeys<glm::vec3> keys,
                           CancellationToken token, TimelineOptions options = {});
void ApplyTimelinePosition(PlayFieldEntity& entity, Engine::Node& target, Engine::Along axis, TimelineKeys<float> keys,
                           CancellationToken token, TimelineOptions options = {});
void ApplyTimelineLocalPosition(PlayFieldEntity& entity, Engine::Node& target, TimelineKeys<glm::vec3> keys,
                                CancellationToken token, TimelineOptions options = {});
void ApplyTimelineLocalPosition(PlayFieldEntity& entity, Engine::Node& target, Engine::Along axis,
                                TimelineKeys<float> keys, CancellationToken token, TimelineOptions options = {});
// These turn the entity's card, by radians: both of its roots, or one of them.
void ApplyTimelineInRadCardRotationXYZ(PlayFieldEntity& card, TimelineKeys<glm::vec3> keys, CancellationToken token,
                                       TimelineOptions options = {});
void ApplyTimelineInRadCardRotationXY(PlayFieldEntity& card, TimelineKeys<glm::vec3> keys, CancellationToken token,
                                      TimelineOptions options = {});
void ApplyTimelineInRadCardRotationZ(PlayFieldEntity& card, TimelineKeys<glm::vec3> keys, CancellationToken token,
                                     TimelineOptions options = {});

// ---- to wait

bool HasAnyTimeline(const PlayFieldEntity& entity);
/// Ends when the entity has no timeline of any kind.
Task<> WaitForTimelineEnd(PlayFieldContext& playField, PlayFieldEntity& entity, CancellationToken token);
/// Ends when the timeline of this kind, such as PlayFieldMatcher::TimelinePosition, has passed a key or has ended. One
/// that loops and has passed it passes it again first.
Task<> WaitForTimelineKeyIndexEnd(PlayFieldContext& playField, PlayFieldEntity& entity, Common::Ecs::Kind kind,
                                  int keyIndex, CancellationToken token);

/// Gives the seconds, for a timeline that loops those of its first pass.
template <class T>
float GetTimelineRemainingTime(const TimelineRun<T>& timeline) {
  return timeline.Reverted ? timeline.CurrentTime : timeline.Keys->back().Time - timeline.CurrentTime;
}

/// Calls it with each kind and its accessor, in the order in which they are worked off: what moves one axis comes after
/// what moves all.
void ForEachTimelineKind(auto&& call) {
  using M = PlayFieldMatcher;
  using E = PlayFieldEntity;
  call(M::TimelinePosition, &E::timelinePosition);
  call(M::TimelinePositionX, &E::timelinePositionX);
  call(M::TimelinePositionY, &E::timelinePositionY);
  call(M::TimelinePositionZ, &E::timelinePositionZ);
  call(M::TimelineLocalPosition, &E::timelineLocalPosition);
  call(M::TimelineLocalPositionX, &E::timelineLocalPositionX);
  call(M::TimelineLocalPositionY, &E::timelineLocalPositionY);
  call(M::TimelineLocalPositionZ, &E::timelineLocalPositionZ);
  call(M::TimelineRotationXYZ, &E::timelineRotationXYZ);
  call(M::TimelineRotationXY, &E::timelineRotationXY);
  call(M::TimelineRotationZ, &E::timelineRotationZ);
}

}  // namespace Features::Playfield::Timeline
