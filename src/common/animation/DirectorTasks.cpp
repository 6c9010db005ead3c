/*
 * Binds the actors, starts the director and waits until it no longer plays. The version for
 * several timelines awaits the single one for each, so a cancellation ends the whole list.
 */
#include "common/animation/DirectorTasks.h"

#include "base/FrameLoop.h"

namespace Common {
using Engine::Link;
using Engine::TimelineDirector;

Task<> PlayAsync(Link<TimelineDirector> director, StreamActors actors, CancellationToken token) {
  token.ThrowIfCancelled();
  for (auto& [stream, actor] : actors) director->Bind(stream, actor);
  director->Play();
  try {
    co_await WaitUntil([director] { return !director->IsPlaying(); }, token);
  } catch (const OperationCanceled&) {
    // The director may have gone during the wait, so the link is tested first.
    if (director) director->Stop();
    throw;
  }
}

Task<> PlayAsync(Link<TimelineDirector> director, std::vector<Ref<const Engine::Timeline>> timelines,
                 StreamActors actors, CancellationToken token) {
  for (auto& timeline : timelines) {
    director->SetTimeline(timeline);
    co_await PlayAsync(director, actors, token);
  }
}

}  // namespace Common
