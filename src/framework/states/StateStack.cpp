/*
 * Keeps the entries of a machine with the top at the front and applies a state's answer to them.
 * Apply handles GoBackTo first, then Many, then Entry, and returns an entry only when that last
 * one is final.
 */
#include "framework/states/StateStack.h"

#include "base/Errors.h"

static void CheckNotEmpty(const StateStack& stack) {
  if (stack.IsEmpty()) throw InvalidOperation("The stack is empty");
}

const StackEntry& StateStack::Top() const {
  CheckNotEmpty(*this);
  return _entries.front();
}

StackEntry StateStack::Pop() {
  // A copy, since erasing would invalidate the reference that Top returns.
  auto top = Top();
  _entries.erase(_entries.begin());
  return top;
}

void StateStack::PopBottom() {
  CheckNotEmpty(*this);
  _entries.pop_back();
}

StackEntry StateStack::Apply(const StackInstruction& instruction) {
  if (instruction.GoBackTo) GoBackTo(instruction.GoBackTo);
  for (auto& each : instruction.Many) {
    if (each->IsForwarded) Pop();
    GoTo(each);
  }
  auto& entry = instruction.Entry;
  if (!entry) return nullptr;
  if (entry->IsFinalState) {
    if (!IsEmpty()) Pop();  // a machine that was stopped has none left
    return entry;
  }
  if (entry->IsGoBack) {
    GoBack();
  } else {
    if (entry->IsForwarded) Pop();
    GoTo(entry);
  }
  return nullptr;
}

void StateStack::GoBack() {
  Pop();
  while (!IsEmpty() && Top()->IgnoreInHistory) Pop();
}

void StateStack::GoBackTo(const std::function<bool(const StackedControllerInfo&)>& isTarget) {
  // The search begins with the running state itself, and it also accepts entries that are ignored
  // in history.
  auto found = std::ranges::find_if(_entries, [&](auto& entry) { return isTarget(*entry); });
  if (found == _entries.end()) {
    GoBack();
  } else {
    _entries.erase(_entries.begin(), found);
  }
}

// Equal entries are removed only from the top down: going to A turns AABC into ABC, but going to B
// turns ABC into BABC.
void StateStack::GoTo(const StackEntry& entry) {
  while (!IsEmpty() && Top()->ArgsEqualsTo(*entry)) Pop();  // the state takes its own place
  Push(entry);
}
