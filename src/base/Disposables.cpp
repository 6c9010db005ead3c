/*
 * Keeps items in order of arrival and releases them through Clear, which Dispose runs at most once
 * while _release tells Add what to do with latecomers.
 */
#include "base/Disposables.h"

#include "base/Errors.h"

void CompositeDisposable::Add(Ref<IDisposable> item) {
  if (!item) throw ArgumentNull("item");
  if (_release == Release::Running) {
    // Clear has already taken the list, so an item stored now would miss this release.
    item->Dispose();
  } else {
    _items.push_back(std::move(item));
  }
}

void CompositeDisposable::Attach(Subscription subscription) {
  Add(std::make_shared<Subscription>(std::move(subscription)));
}

bool CompositeDisposable::Remove(const Ref<IDisposable>& item) {
  if (!item) throw ArgumentNull("item");
  auto found = std::ranges::find(_items, item);
  if (found == _items.end()) return false;
  // Taken out before its disposal, so Dispose may itself change the list.
  auto removed = std::move(*found);
  _items.erase(found);
  removed->Dispose();
  return true;
}

void CompositeDisposable::Dispose() {
  if (_release != Release::ToCome) return;
  _release = Release::Running;
  Clear();  // after a failure the release counts as running for good, so nothing is kept that would never be released
  _release = Release::Done;
}

void CompositeDisposable::Clear() {
  std::vector<std::exception_ptr> failures;
  for (auto& item : std::exchange(_items, {})) {
    try {
      item->Dispose();
    } catch (...) {
      failures.push_back(std::current_exception());
    }
    item = nullptr;
  }
  if (!failures.empty()) throw AggregateError(std::move(failures));
}
