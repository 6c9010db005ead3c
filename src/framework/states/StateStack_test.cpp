/*
 * Checks the stack rules and payload equality without running a machine. Stacks are written as
 * strings with the top first: StackOf builds one, Apply changes it and NamesOf turns it back into
 * letters to compare.
 */
#include "framework/states/StateStack.h"

#include <doctest/doctest.h>

#include "framework/states/StateMachineTools.h"

using namespace StateMachineTools;

namespace {
StackEntry EntryOf(char name, bool ignored = false) {
  StackedControllerInfo info;
  info.Props.FactoryFunc = [] { return nullptr; };
  info.Key = name;
  info.IgnoreInHistory = ignored;
  return std::make_shared<const StackedControllerInfo>(std::move(info));
}
// Entries are shared as const, so the flag is set on a copy.
StackEntry Marked(char name, bool StackedControllerInfo::* mark) {
  auto info = *EntryOf(name);
  info.*mark = true;
  return std::make_shared<const StackedControllerInfo>(std::move(info));
}

/// The top first; small letters are ignored in history, X is an exit marker.
StateStack StackOf(const std::string& names) {
  StateStack stack;
  // Pushing in reverse leaves the first letter on top. A small letter gets the key in capitals: b
  // becomes B, ignored in history.
  for (char name : names | std::views::reverse) stack.Push(EntryOf(char(std::toupper(name)), std::islower(name)));
  return stack;
}
std::string NamesOf(const StateStack& stack) {
  std::string names;
  // An entry without a key, such as the marker from Exit, shows as an exclamation mark.
  for (auto& entry : stack.Entries()) names += entry->Key.empty() ? "!" : entry->Key;
  return names;
}
StackInstruction BackTo(const std::string& key) {
  StackInstruction back;
  back.GoBackTo = [key](const StackedControllerInfo& entry) { return entry.Key == key; };
  return back;
}
StackInstruction Several(std::vector<StackEntry> entries) {
  StackInstruction several;
  several.Many = std::move(entries);
  return several;
}
}  // namespace

TEST_CASE("what each answer does to the stack") {
  struct Case {
    std::string Before;
    StackInstruction Answer;
    std::string After;
  };
  auto forward = [](char name) { return Marked(name, &StackedControllerInfo::IsForwarded); };
  // In AbC, going back pops A and then the ignored B, but BackTo may stop at B; an unknown Z falls
  // back to going back. Several lists the deepest entry first, so R, Q, P ends as PQR on top. A
  // forwarded B pops A and then replaces the equal B, which leaves BC.
  for (auto& [before, answer, after] : std::vector<Case>{
           {"ABC", EntryOf('X'), "XABC"},
           {"ABC", EntryOf('A'), "ABC"},
           {"AABC", EntryOf('A'), "ABC"},
           {"ABC", EntryOf('B'), "BABC"},
           {"ABC", forward('X'), "XBC"},
           {"ABC", forward('B'), "BC"},
           {"ABC", GoBack(), "BC"},
           {"AbC", GoBack(), "C"},
           {"Abc", GoBack(), ""},
           {"AbC", BackTo("B"), "BC"},
           {"ABC", BackTo("A"), "ABC"},
           {"AbC", BackTo("Z"), "C"},
           {"ABC", Several({EntryOf('R'), EntryOf('Q'), EntryOf('P')}), "PQRABC"},
           {"AB", Several({Exit(), EntryOf('Q'), EntryOf('P')}), "PQ!AB"},
           {"A", Several({EntryOf('A'), EntryOf('P')}), "PA"},
           {"AB", Several({forward('Q'), EntryOf('P')}), "PQB"},
           {"ABC", StackEntry(), "ABC"},
       }) {
    auto stack = StackOf(before);
    // Null means that the machine goes on. Apply returns it even when the stack ends up empty, as
    // with Abc, or when an exit marker was pushed as one of several.
    CHECK(stack.Apply(answer) == nullptr);
    CHECK(NamesOf(stack) == after);
  }
}

TEST_CASE("a final answer ends the machine with itself") {
  auto stack = StackOf("ABC");
  auto exit = Marked('X', &StackedControllerInfo::IsFinalState);
  CHECK(stack.Apply(exit) == exit);
  CHECK(NamesOf(stack) == "BC");
  stack.Clear();
  // A final answer needs no state to pop, unlike going back, which throws on an empty stack.
  CHECK(stack.Apply(exit) == exit);
  CHECK_THROWS_WITH(stack.Apply(GoBack()), "The stack is empty");
}

TEST_CASE("payloads are compared by value, where values can be compared") {
  struct Request {
    int Number;
  };
  CHECK(StatePayload(7) == StatePayload(7));
  CHECK(!(StatePayload(7) == StatePayload(8)));
  CHECK(!(StatePayload(7) == StatePayload()));
  // Each type has its own comparison function, so an int and a long differ even with the same
  // number.
  CHECK(!(StatePayload(7) == StatePayload(7L)));
  auto shared = std::make_shared<Request>(7);
  CHECK(StatePayload(shared) == StatePayload(shared));
  // Shared pointers compare by address, not by the number they point to.
  CHECK(!(StatePayload(shared) == StatePayload(std::make_shared<Request>(7))));
  StatePayload request(Request{7});
  // Request has no equality operator. The copy is equal because it shares the held value.
  CHECK(request == StatePayload(request));
}
