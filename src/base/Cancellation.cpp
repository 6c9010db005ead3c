#include "base/Cancellation.h"

CancellationRegistration::~CancellationRegistration() {
  if (!_id) return;
  if (auto state = _state.lock()) state->Remove(_id);
}

void CancellationState::Cancel() {
  if (_cancelled.exchange(true)) return;
  _caller = std::this_thread::get_id();
  std::exception_ptr first;
  for (std::unique_lock hold(_lock); !_callbacks.empty(); hold.lock()) {
    auto entry = _callbacks.extract(_callbacks.begin());
    _calling = entry.key();
    hold.unlock();
    try {
      entry.mapped()();
    } catch (...) {
      if (!first) first = std::current_exception();
    }
    entry = {};
    _calling = 0;
    _calling.notify_all();
  }
  if (first) std::rethrow_exception(first);
}

CancellationRegistration CancellationState::Register(std::function<void()> callback) {
  {
    std::lock_guard hold(_lock);
    if (!IsCancelled()) {
      _callbacks.emplace(_next, std::move(callback));
      return {weak_from_this(), _next++};
    }
  }
  callback();
  return {};
}

void CancellationState::Remove(unsigned id) {
  std::unique_lock hold(_lock);
  auto dropped = _callbacks.extract(id);
  hold.unlock();  // first: what the callback holds may end with it, and register or remove others
  if (dropped) return;
  if (_caller.load() != std::this_thread::get_id()) _calling.wait(id);  // it runs on another thread
}

void CancellationState::Follow(CancellationState& leader) {
  // The leader may itself be linked and have no other holder; the callback keeps it until this state takes it back.
  _leaders.push_back(leader.Register([weak = weak_from_this(), kept = leader.shared_from_this()] {
    if (auto state = weak.lock()) state->Cancel();
  }));
}

CancellationSource CancellationSource::Linked(std::initializer_list<CancellationToken> tokens) {
  CancellationSource source;
  for (auto& token : tokens) {
    if (token._state) source._state->Follow(*token._state);
  }
  return source;
}

CancellationToken GetLinkedToken(CancellationToken a, CancellationToken b) {
  if (!a.CanBeCancelled()) return b;
  if (!b.CanBeCancelled()) return a;
  return CancellationSource::Linked({std::move(a), std::move(b)}).Token();
}
