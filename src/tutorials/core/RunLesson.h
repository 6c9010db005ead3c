#pragma once
#include "framework/controllers/RunController.h"

namespace Common::Tutorial {

/// Awaits a lesson, and tells whether it could be shown. One that fails has logged that: it must not keep the player
/// from the screen that it explains.
template <class TTask>
Task<bool> HoweverItEnds(TTask lesson, CancellationToken token) {
  bool isShown = false;
  try {
    co_await std::move(lesson);
    isShown = true;
  } catch (const std::exception&) {
  }
  token.ThrowIfCancelled();
  co_return isShown;
}

/// Runs a step to its end and disposes it. A step that fails counts as false.
template <class TStep>
Task<bool> RunLesson(Ref<TStep> step, typename TStep::ArgsType args, CancellationToken token) {
  bool result = false;
  try {
    co_await step->Initialize(std::move(args), token);
    co_await step->Execute(token);
    result = step->Result().Value.value_or(false);
  } catch (const std::exception&) {
  }
  co_await Kill(step, true);
  token.ThrowIfCancelled();
  co_return result;
}

}  // namespace Common::Tutorial
