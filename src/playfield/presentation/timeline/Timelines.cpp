#include "playfield/presentation/timeline/Timelines.h"

#include <fmt/format.h>

#include "ecs/components/CardViews.h"
#include "playfield/views/cards/CardView.h"

namespace Features::Playfield::Timeline {
using Common::Ecs::Kind;
using Engine::Along;
using Engine::Link;
using Engine::Node;
using glm::vec3;

template <class T>
void ValidateTimelineKeys(const TimelineKeys<T>& keys) {
  if (keys.size() < 2) {
    throw InvalidTimelineKeysException(
        "Invalid Keys! U have no any pair of keys to evaluate between. Ensure that u have at least 2 keys.");
  }
  if (keys[0].Time != 0)
    throw InvalidTimelineKeysException("Invalid Keys! There is no any start key with start value.");
  for (size_t i = 1; i < keys.size(); ++i) {
    if (keys[i].Time > keys[i - 1].Time) continue;
    throw InvalidTimelineKeysException(fmt::format(
        "Invalid Keys! There is at least one key with incorrect timeline behaviour - Some key.Time {} larger "
        "than next key.Time",
        keys[i - 1].Time));
  }
}
template void ValidateTimelineKeys(const TimelineKeys<float>& keys);
template void ValidateTimelineKeys(const TimelineKeys<vec3>& keys);

namespace {
using E = PlayFieldEntity;
template <class T>
using Replace = void (E::*)(std::function<void(T)>&& set, Ref<TimelineKeys<T>>&& keys, bool&& loop, bool&& reverted,
                            CancellationSource&& source, float&& time, int&& index);

/// The accessors are those of the timeline's kind; `now` is where things stand.
template <class T, class Run>
void Start(std::type_identity_t<Replace<T>> replace, Run& (E::*run)() const, E& entity, T now, TimelineKeys<T> keys,
           const CancellationToken& token, TimelineOptions&& options, std::function<void(T)> set) {
  token.ThrowIfCancelled();
  if (!keys.empty() && keys[0].Time == FromHere) keys[0] = {0, now};
  ValidateTimelineKeys(keys);
  entity.isTimelineProcess(true);
  (entity.*replace)(std::move(set), std::make_shared<TimelineKeys<T>>(std::move(keys)), bool(options.Loop), false,
                    CancellationSource::Linked({token}), 0.f, 0);
  auto& started = (entity.*run)();
  started.Kill = std::move(options.OnKill);
  started.Complete = std::move(options.OnComplete);
}

using Get = vec3 (Node::*)() const;
using Set = void (Node::*)(vec3);
std::function<void(vec3)> Moves(Node& target, Set set) {
  return [node = Link<Node>(target), set](vec3 place) {
    if (node) (*node.*set)(place);
  };
}
std::function<void(float)> Moves(Node& target, Get get, Set set, Along axis) {
  return [node = Link<Node>(target), get, set, axis](float value) {
    if (!node) return;
    vec3 place = (*node.*get)();
    place[int(axis)] = value;
    (*node.*set)(place);
  };
}
}  // namespace

void ApplyTimelinePosition(PlayFieldEntity& entity, Node& target, TimelineKeys<vec3> keys, CancellationToken token,
                           TimelineOptions options) {
  Start(&E::ReplaceTimelinePosition, &E::timelinePosition, entity, target.WorldPosition(), std::move(keys), token,
        std::move(options), Moves(target, &Node::SetWorldPosition));
}
void ApplyTimelineLocalPosition(PlayFieldEntity& entity, Node& target, TimelineKeys<vec3> keys, CancellationToken token,
                                TimelineOptions options) {
  Start(&E::ReplaceTimelineLocalPosition, &E::timelineLocalPosition, entity, target.Position(), std::move(keys), token,
        std::move(options), Moves(target, &Node::SetPosition));
}

void ApplyTimelinePosition(PlayFieldEntity& entity, Node& target, Along axis, TimelineKeys<float> keys,
                           CancellationToken token, TimelineOptions options) {
  float now = target.WorldPosition()[int(axis)];
  auto set = Moves(target, &Node::WorldPosition, &Node::SetWorldPosition, axis);
  switch (axis) {
    case Along::X:
      return Start(&E::ReplaceTimelinePositionX, &E::timelinePositionX, entity, now, std::move(keys), token,
                   std::move(options), std::move(set));
    case Along::Y:
      return Start(&E::ReplaceTimelinePositionY, &E::timelinePositionY, entity, now, std::move(keys), token,
                   std::move(options), std::move(set));
    case Along::Z:
      return Start(&E::ReplaceTimelinePositionZ, &E::timelinePositionZ, entity, now, std::move(keys), token,
                   std::move(options), std::move(set));
  }
}
void ApplyTimelineLocalPosition(PlayFieldEntity& entity, Node& target, Along axis, TimelineKeys<float> keys,
                                CancellationToken token, TimelineOptions options) {
  float now = target.Position()[int(axis)];
  auto set = Moves(target, &Node::Position, &Node::SetPosition, axis);
  switch (axis) {
    case Along::X:
      return Start(&E::ReplaceTimelineLocalPositionX, &E::timelineLocalPositionX, entity, now, std::move(keys), token,
                   std::move(options), std::move(set));
    case Along::Y:
      return Start(&E::ReplaceTimelineLocalPositionY, &E::timelineLocalPositionY, entity, now, std::move(keys), token,
                   std::move(options), std::move(set));
    case Along::Z:
      return Start(&E::ReplaceTimelineLocalPositionZ, &E::timelineLocalPositionZ, entity, now, std::move(keys), token,
                   std::move(options), std::move(set));
  }
}

/// Turns the roots that are given, then tells the card its angle.
static std::function<void(vec3)> Turns(Views::CardView& card, Link<Node> rootXY, Link<Node> rootZ,
                                       void (Views::CardView::*update)(vec3)) {
  constexpr float kDegrees = 57.29578f;
  return [=, view = Link<Views::CardView>(card)](vec3 angle) {
    if (!view) return;
    if (rootXY) rootXY->SetEuler({-angle.x * kDegrees, -angle.y * kDegrees, 0});
    if (rootZ) rootZ->SetEuler({0, 0, angle.z * kDegrees});
    (*view.*update)(angle);
  };
}

void ApplyTimelineInRadCardRotationXYZ(PlayFieldEntity& entity, TimelineKeys<vec3> keys, CancellationToken token,
                                       TimelineOptions options) {
  auto& view = *entity.cardView().View;
  Start(&E::ReplaceTimelineRotationXYZ, &E::timelineRotationXYZ, entity, view.VirtualRealAngle(), std::move(keys),
        token, std::move(options), Turns(view, view.RootXY(), view.RootZ(), &Views::CardView::UpdateRealAngle));
}
void ApplyTimelineInRadCardRotationXY(PlayFieldEntity& entity, TimelineKeys<vec3> keys, CancellationToken token,
                                      TimelineOptions options) {
  auto& view = *entity.cardView().View;
  Start(&E::ReplaceTimelineRotationXY, &E::timelineRotationXY, entity, view.VirtualRealAngle(), std::move(keys), token,
        std::move(options), Turns(view, view.RootXY(), {}, &Views::CardView::UpdateRealAngleXY));
}
void ApplyTimelineInRadCardRotationZ(PlayFieldEntity& entity, TimelineKeys<vec3> keys, CancellationToken token,
                                     TimelineOptions options) {
  auto& view = *entity.cardView().View;
  Start(&E::ReplaceTimelineRotationZ, &E::timelineRotationZ, entity, view.VirtualRealAngle(), std::move(keys), token,
        std::move(options), Turns(view, {}, view.RootZ(), &Views::CardView::UpdateRealAngleZ));
}

// ---- waits

bool HasAnyTimeline(const PlayFieldEntity& entity) {
  static const Common::Ecs::KindSet kinds = [] {
    Common::Ecs::KindSet all;
    ForEachTimelineKind([&](Kind kind, auto) { all.Add(kind); });
    return all;
  }();
  return (entity.Kinds() & kinds) != Common::Ecs::KindSet();
}

Task<> WaitForTimelineEnd(PlayFieldContext&, PlayFieldEntity& entity, CancellationToken token) {
  token.ThrowIfCancelled();
  Common::Ecs::EntityRef<PlayFieldEntity> held(entity);
  do co_await NextFrame(token);
  while (HasAnyTimeline(*held));
}

namespace {
struct Progress {
  int Pass = 0;
  bool HasPassedKey = false, Loops = false, IsReverted = false;
  bool IsBeyond(int pass) const { return IsReverted ? Pass < pass : Pass > pass; }
};
Progress ProgressOf(const PlayFieldEntity& entity, Kind wanted, int keyIndex) {
  Progress progress;
  ForEachTimelineKind([&](Kind kind, auto get) {
    if (kind != wanted) return;
    auto& run = (entity.*get)();
    progress = {int(run.CurrentTime / run.Keys->back().Time),
                run.Reverted ? run.CurrentKeyIndex <= keyIndex : run.CurrentKeyIndex >= keyIndex, run.Loop,
                run.Reverted};
  });
  return progress;
}
}  // namespace

Task<> WaitForTimelineKeyIndexEnd(PlayFieldContext&, PlayFieldEntity& entity, Kind kind, int keyIndex,
                                  CancellationToken token) {
  token.ThrowIfCancelled();
  Common::Ecs::EntityRef<PlayFieldEntity> held(entity);
  auto progress = ProgressOf(*held, kind, keyIndex);
  int pass = progress.Pass;
  if (progress.Loops && progress.HasPassedKey) pass += progress.IsReverted ? -1 : 1;
  for (;;) {
    co_await NextFrame(token);
    if (!held->Has(kind)) co_return;
    progress = ProgressOf(*held, kind, keyIndex);
    if (progress.IsBeyond(pass) || (progress.Pass == pass && progress.HasPassedKey)) co_return;
  }
}

}  // namespace Features::Playfield::Timeline
