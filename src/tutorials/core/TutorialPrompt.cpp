/*
 * Runs the actions of a prompt side by side. Initialize loads them, Show runs the shown ones to
 * their end, WaitForTap runs the buttons until the first one ends, and Kill takes all of them
 * away.
 */
#include "tutorials/core/TutorialPrompt.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "framework/controllers/RunController.h"

namespace Common::Tutorial {

// Action and token are taken by value, so the coroutine holds its own while it waits, even if Kill
// empties the lists meanwhile.
static Task<> ExecuteAfter(float delay, Ref<ControllerBase> action, CancellationToken token) {
  if (delay > 0) co_await Delay(delay, token);
  co_await action->Execute(token);
}

std::vector<Task<>> TutorialPrompt::ExecuteEach(const std::vector<Action>& actions, const CancellationToken& token) {
  token.ThrowIfCancelled();
  std::vector<Task<>> running;
  for (auto& action : actions) running.push_back(ExecuteAfter(action.Delay, action.Controller, token));
  return running;
}

// An action that is cancelled ends normally, so the token is tested after each wait.

static Task<> AllOf(std::vector<Task<>> tasks, CancellationToken token) {
  co_await WhenAll(std::move(tasks));
  token.ThrowIfCancelled();
}

static Task<size_t> FirstOf(std::vector<Task<>> tasks, CancellationToken token) {
  auto first = co_await WhenAny(std::move(tasks));
  token.ThrowIfCancelled();
  co_return first.Index;
}

Task<> TutorialPrompt::Initialize(CancellationToken token) {
  token.ThrowIfCancelled();
  std::vector<Task<>> initializing;
  // Taking the list out means that another call initializes only what was added since.
  for (auto& initialize : std::exchange(_initializers, {})) initializing.push_back(initialize(token));
  return AllOf(std::move(initializing), token);
}

Task<> TutorialPrompt::Show(CancellationToken token) { return AllOf(ExecuteEach(_shown, token), token); }

Task<size_t> TutorialPrompt::WaitForTap(CancellationToken token) {
  return FirstOf(ExecuteEach(_buttons, token), token);
}

Task<> TutorialPrompt::Kill() {
  std::vector<Task<>> killing;
  for (auto* actions : {&_buttons, &_shown}) {
    // The lists are emptied at once, so the Kill in the destructor finds nothing left after an
    // earlier one.
    for (auto& action : std::exchange(*actions, {})) killing.push_back(::Kill(action.Controller, true));
  }
  return WhenAll(std::move(killing));
}

}  // namespace Common::Tutorial
