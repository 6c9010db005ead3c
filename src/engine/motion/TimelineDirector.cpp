/*
 * Runs a timeline for several nodes at once. Play binds each stream to the node that _actors holds
 * under its name and starts _run; OnMove advances that run, samples the streams at its time and
 * then sends out the signals that came due. Streams are bound only in Play, so a later Bind counts
 * from the next Play.
 */
#include "engine/motion/TimelineDirector.h"

#include "base/FrameLoop.h"

namespace Engine {

void Timeline::Stream::Describe(Fields<Stream>& f) {
  f("name", &Stream::Name);
  f("tracks", &Stream::Tracks);
}

void Timeline::Describe(Fields<Timeline>& f) {
  f("name", &Timeline::Name);
  f("length", &Timeline::Length);
  f("loops", &Timeline::Loops, Write::NotZero);
  f("streams", &Timeline::Streams, Write::NotZero);
  f("signals", &Timeline::Signals, Write::NotZero);
}

void TimelineDirector::Describe(Fields<TimelineDirector>& f) {
  f.Base<Moving>();
  f("timeline", &TimelineDirector::_timeline);
  f("playsAtOnce", &TimelineDirector::_playsAtOnce);
  f("actors", &TimelineDirector::_actors, Write::NotZero);
}

void TimelineDirector::SetTimeline(Ref<const Timeline> timeline) {
  Stop();
  _timeline = std::move(timeline);
}

void TimelineDirector::Play() {
  _isPlaying = true;
  _begun = FrameLoop::Main().Frame();
  _streams.clear();
  if (!_timeline) {
    constexpr float kStandInLength = 0.5f;
    return _run.Start(nullptr, kStandInLength, false, DeclaredEvents(Listeners(), "timeline", kStandInLength));
  }
  for (auto& stream : _timeline->Streams) {
    auto actor = _actors.find(stream.Name);
    // A stream is skipped when no actor was bound to it or its link is empty.
    if (actor == _actors.end() || !actor->second) continue;
    auto clip = std::make_shared<Clip>();
    clip->Tracks = stream.Tracks;
    _streams.push_back(std::make_shared<BoundClip>(clip, *actor->second));
  }
  // The run keeps time and signals but gets no clip, since OnMove samples the streams itself.
  _run.Start(nullptr, _timeline->Length, _timeline->Loops, _timeline->Signals);
}

void TimelineDirector::OnEnabled() {
  Moving::OnEnabled();
  if (_playsAtOnce && !_isPlaying) Play();
}

void TimelineDirector::OnMove(double seconds) {
  if (!_isPlaying) return;
  auto due = _run.Advance(_begun == FrameLoop::Main().Frame() ? 0 : seconds);
  float time = _run.TimeInClip();
  // Stops before sampling and signals, so a Play called from there isn't undone.
  if (!_run.Loops && _run.HasPlayed()) Stop();
  // Goes over a copy, because Play clears _streams.
  for (auto& stream : std::vector(_streams)) stream->Sample(time);
  auto listeners = due.empty() ? std::vector<Link<Component>>() : Listeners();
  for (auto& signal : due) {
    CallOperation(listeners, signal);
    Signalled(signal);
  }
}

}  // namespace Engine
