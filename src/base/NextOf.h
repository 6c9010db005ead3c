#pragma once
#include "base/CompletionSource.h"
#include "base/Event.h"

namespace TaskDetail {
Task<> WaitFor(CompletionSource<> done, Subscription raised, CancellationRegistration cancelled);
}  // namespace TaskDetail

/// Ends the next time the event is raised; cancelled with the token. The event may be gone before.
///   co_await NextOf(button->Clicked, token);
template <class... Args>
Task<> NextOf(Event<Args...>& event, const CancellationToken& token = {}) {
  CompletionSource<> done;
  auto raised = event.Subscribe([done](const Args&...) { done.TrySetResult(); });
  auto cancelled = token.Register([done] { done.TrySetCanceled(); });
  return TaskDetail::WaitFor(done, std::move(raised), std::move(cancelled));
}
