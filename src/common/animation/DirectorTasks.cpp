#include "common/animation/DirectorTasks.h"

#include "base/FrameLoop.h"

namespace Common {
using Engine::Link;
using Engine::TimelineDirector;

Task<> PlayAsync(TimelineDirector& director, StreamActors actors, CancellationToken token) {
  token.ThrowIfCancelled();
  Link<TimelineDirector> link(director);  // its node may end during the wait
  for (auto& [stream, actor] : actors) link->Bind(stream, actor);
  link->Play();
  try {
    co_await WaitUntil([link] { return !link->IsPlaying(); }, token);
  } catch (const OperationCanceled&) {
    if (link) link->Stop();
    throw;
  }
}

Task<> PlayAsync(TimelineDirector& director, std::vector<Ref<const Engine::Timeline>> timelines, StreamActors actors,
                 CancellationToken token) {
  Link<TimelineDirector> link(director);
  for (auto& timeline : timelines) {
    link->SetTimeline(timeline);
    co_await PlayAsync(*link, actors, token);
  }
}

}  // namespace Common
