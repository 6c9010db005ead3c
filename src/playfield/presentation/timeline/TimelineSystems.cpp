#include "playfield/presentation/timeline/TimelineSystems.h"

#include "base/FrameLoop.h"
#include "playfield/presentation/timeline/Timelines.h"

namespace Features::Playfield::Timeline {

static std::vector<PlayFieldGroup> GroupsOf(PlayFieldContext& playField) {
  std::vector<PlayFieldGroup> groups;
  ForEachTimelineKind([&](Common::Ecs::Kind kind, auto) { groups.push_back(playField.GetGroup(kind)); });
  return groups;
}

PlayfieldApplyCurrentKeyIndexTimelineSystem::PlayfieldApplyCurrentKeyIndexTimelineSystem(
    Ref<PlayFieldContext> playField)
    : _running(GroupsOf(*playField)) {}

template <class T>
static float TimeInPass(const TimelineRun<T>& run) {
  return run.Loop ? std::fmod(run.CurrentTime, run.Keys->back().Time) : run.CurrentTime;
}

template <class T>
static void Advance(PlayFieldEntity& entity, Common::Ecs::Kind kind, TimelineRun<T>& run, float seconds) {
  auto& keys = *run.Keys;
  bool isKilled = keys.empty() || run.TokenSource->IsCancelled();
  if (!isKilled) {
    run.CurrentTime += run.Reverted ? -seconds : seconds;
    bool isOver = run.Reverted ? run.CurrentTime <= 0 : run.CurrentTime >= keys.back().Time;
    if (run.Loop || !isOver) {
      float time = TimeInPass(run);
      int& index = run.CurrentKeyIndex = 0;
      while (index < int(keys.size()) - 1 && time >= keys[size_t(index + !run.Reverted)].Time) ++index;
      return;
    }
    run.Set(run.Reverted ? keys.front().Value : keys.back().Value);
  }
  // The handler may start the next one.
  auto ended = std::move(isKilled ? run.Kill : run.Complete);
  entity.Remove(kind);
  if (!HasAnyTimeline(entity)) entity.isTimelineProcess(false);
  if (ended) ended();
}

void PlayfieldApplyCurrentKeyIndexTimelineSystem::Execute() {
  auto group = _running.begin();
  auto seconds = float(FrameLoop::Main().Delta());
  ForEachTimelineKind([&](Common::Ecs::Kind kind, auto get) {
    for (auto& entity : *group++) Advance(entity, kind, (entity.*get)(), seconds);
  });
}

PlayfieldEvaluateTimelineSystem::PlayfieldEvaluateTimelineSystem(Ref<PlayFieldContext> playField)
    : _running(GroupsOf(*playField)) {}

template <class T>
static void Evaluate(const TimelineRun<T>& run) {
  auto& keys = *run.Keys;
  int from = run.CurrentKeyIndex, to = run.Reverted ? std::max(from - 1, 0) : from + 1;
  if (to >= int(keys.size())) return;
  auto &start = keys[size_t(from)], &target = keys[size_t(to)];
  if (target.Delay) return;
  float share = (TimeInPass(run) - start.Time) / (target.Time - start.Time);
  run.Set(TimelineRun<T>::Lerp(start.Value, target.Value, Engine::Evaluate(target.Ease, share, 0)));
}

void PlayfieldEvaluateTimelineSystem::Execute() {
  auto group = _running.begin();
  ForEachTimelineKind([&](Common::Ecs::Kind, auto get) {
    for (auto& entity : *group++) Evaluate((entity.*get)());
  });
}

}  // namespace Features::Playfield::Timeline
