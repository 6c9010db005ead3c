#pragma once
#include <map>

#include "base/Cancellation.h"
#include "base/CompletionSource.h"

namespace Wendmoor::Tarnu::UILibrary {

/// Values in the order of their priority, highest first; equal ones by their index, lowest first.
template <class TPriority, class TValue>
class PrioritySortedSet {
 public:
  bool IsEmpty() const { return _sorted.empty(); }
  /// Nothing happens when that priority and index are there already.
  void Add(TPriority priority, std::int64_t index, TValue value) { _sorted.emplace(Key{priority, -index}, value); }
  std::pair<TPriority, TValue> Dequeue() {
    auto first = _sorted.extract(_sorted.begin());
    return {first.key().first, std::move(first.mapped())};
  }
  void RemoveIf(auto matches) {
    std::erase_if(_sorted, [&](auto& entry) { return matches(entry.second); });
  }

 private:
  using Key = std::pair<TPriority, std::int64_t>;
  std::map<Key, TValue, std::greater<>> _sorted;
};

/// Hands out one value at a time. A request of a higher priority takes over at once: the holder is suspended, and
/// resumed before all others that wait with its priority. TValue is an IPause.
template <class TPriority, class TValue>
class ViewContextLocker {
 public:
  explicit ViewContextLocker(std::function<Ref<TValue>()> valueFactory) : _valueFactory(std::move(valueFactory)) {}

  /// A request that is cancelled while it waits gets no value, when its turn comes.
  Task<Ref<TValue>> WaitAsync(TPriority priority, CancellationToken token) {
    if (_holder && priority <= _priority) {
      QueueItem waiting{std::move(token)};
      _queue.Add(priority, _seedIndex++, waiting);
      co_return co_await waiting.Answer;
    }
    auto value = _valueFactory();
    if (_holder) {
      _holder->Suspend();
      _queue.Add(_priority, -1, {.Suspended = _holder});
    }
    _priority = priority;
    co_return _holder = value;
  }

  /// Of the holder: the next one gets its turn. A suspended value only leaves the queue.
  void Release(const TValue& value) {
    if (&value != _holder.get()) return _queue.RemoveIf([&](auto& item) { return item.Suspended.get() == &value; });
    while (!_queue.IsEmpty()) {
      auto [priority, item] = _queue.Dequeue();
      if (item.Token.IsCancelled()) {
        item.Answer.TrySetResult(nullptr);
        continue;
      }
      _priority = priority;
      _holder = item.Suspended ? item.Suspended : _valueFactory();
      if (item.Suspended) item.Suspended->Resume();
      item.Answer.TrySetResult(Ref<TValue>(_holder));
      return;
    }
    _holder = nullptr;
  }

 private:
  struct QueueItem {
    CancellationToken Token;
    CompletionSource<Ref<TValue>> Answer;
    Ref<TValue> Suspended;  // none: a request that waits
  };
  std::function<Ref<TValue>()> _valueFactory;
  PrioritySortedSet<TPriority, QueueItem> _queue;
  std::int64_t _seedIndex = 0;
  TPriority _priority{};
  Ref<TValue> _holder;
};

}  // namespace Wendmoor::Tarnu::UILibrary
