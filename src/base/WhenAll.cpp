/*
 * Decides which failure of several tasks is thrown, and instantiates the void forms of the
 * templates once for all users.
 */
#include "base/WhenAll.h"

void TaskDetail::KeepFirst(std::exception_ptr& first, std::exception_ptr next) {
  // A real failure that replaces a cancellation drops it unreported.
  if (!first || (IsCancellation(first) && !IsCancellation(next))) {
    first = std::move(next);
  } else {
    ReportUnobserved(std::move(next));
  }
}

template Task<> WhenAll<void>(std::vector<Task<>>);
template Task<> WhenAllOrFirstFailure<void>(std::vector<Task<>>);
template Task<First<void>> WhenAny<void>(std::vector<Task<>>);
