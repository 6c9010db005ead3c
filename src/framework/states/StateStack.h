#pragma once
#include "framework/states/StackedControllerInfo.h"

/// The states of a machine: the one that runs on top, below it those to which it can go back.
class StateStack {
 public:
  /// The top first.
  const std::vector<StackEntry>& Entries() const { return _entries; }
  int Size() const { return int(_entries.size()); }
  bool IsEmpty() const { return _entries.empty(); }
  const StackEntry& Top() const;

  void Push(StackEntry entry) { _entries.insert(_entries.begin(), std::move(entry)); }
  void PushBelowTop(StackEntry entry) { _entries.insert(_entries.begin() + !_entries.empty(), std::move(entry)); }
  StackEntry Pop();
  void PopBottom();
  void Clear() { _entries.clear(); }

  /// Does what the state on top has answered. Returns what the machine ends with, or none when it goes on.
  StackEntry Apply(const StackInstruction& instruction);

 private:
  void GoBack();
  void GoBackTo(const std::function<bool(const StackedControllerInfo&)>& isTarget);
  void GoTo(const StackEntry& entry);

  std::vector<StackEntry> _entries;
};
