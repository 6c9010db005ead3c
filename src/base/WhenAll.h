#pragma once
#include <vector>

#include "base/SharedTask.h"

/// What several tasks end with: nothing, or their results in the order of the tasks.
template <class T>
using ResultsOf = std::conditional_t<std::is_void_v<T>, void, std::vector<ResultOrUnit<T>>>;

namespace TaskDetail {
/// Of several failures the first is thrown, a cancellation only when there is nothing else. The others go to the
/// unobserved-failure handler.
void KeepFirst(std::exception_ptr& first, std::exception_ptr next);
}  // namespace TaskDetail

/// Waits for every task, also when some fail, and fails afterwards.
template <class T>
Task<ResultsOf<T>> WhenAll(std::vector<Task<T>> tasks) {
  std::vector<ResultOrUnit<T>> results;
  std::exception_ptr failure;
  for (auto& task : tasks) {
    try {
      if constexpr (std::is_void_v<T>) {
        co_await std::move(task);
      } else {
        results.push_back(co_await std::move(task));
      }
    } catch (...) {
      TaskDetail::KeepFirst(failure, std::current_exception());
    }
  }
  if (failure) std::rethrow_exception(failure);
  if constexpr (!std::is_void_v<T>) co_return results;
}

/// Fails as soon as one task fails; the others run on. Main thread only.
template <class T>
Task<ResultsOf<T>> WhenAllOrFirstFailure(std::vector<Task<T>> tasks) {
  using Result = ResultOrUnit<T>;
  struct Gathered {
    std::vector<std::optional<Result>> Results;
    size_t Missing;
    CompletionSource<> All;
  };
  auto gathered = std::make_shared<Gathered>(std::vector<std::optional<Result>>(tasks.size()), tasks.size());
  if (tasks.empty()) gathered->All.TrySetResult();
  for (size_t i = 0; i < tasks.size(); ++i) {
    TaskDetail::PassOn(std::move(tasks[i]), gathered->All, [gathered, i](Result result) {
      gathered->Results[i].emplace(std::move(result));
      if (!--gathered->Missing) gathered->All.TrySetResult();
    }).Forget();
  }
  co_await gathered->All;
  if constexpr (!std::is_void_v<T>) {
    std::vector<Result> results;
    for (auto& result : gathered->Results) results.push_back(std::move(*result));
    co_return results;
  }
}

/// Which task ended first, and its result.
template <class T>
struct First {
  size_t Index;
  ResultOrUnit<T> Result;
};

/// Ends as the first task does that ends, well or badly; the others run on. Main thread only.
template <class T>
Task<First<T>> WhenAny(std::vector<Task<T>> tasks) {
  if (tasks.empty()) throw ArgumentError("The first of no tasks never ends.", "tasks");
  CompletionSource<First<T>> first;
  for (size_t i = 0; i < tasks.size(); ++i) {
    TaskDetail::PassOn(std::move(tasks[i]), first, [first, i](ResultOrUnit<T> result) {
      first.TrySetResult({i, std::move(result)});
    }).Forget();
  }
  co_return co_await first;
}

/// A list from single tasks, which cannot be copied into one: co_await WhenAll(TaskList(Load(), Show())).
template <class T, std::same_as<Task<T>>... More>
std::vector<Task<T>> TaskList(Task<T> first, More... more) {
  std::vector<Task<T>> list;
  list.push_back(std::move(first));
  (list.push_back(std::move(more)), ...);
  return list;
}

extern template Task<> WhenAll<void>(std::vector<Task<>>);
extern template Task<> WhenAllOrFirstFailure<void>(std::vector<Task<>>);
extern template Task<First<void>> WhenAny<void>(std::vector<Task<>>);
