#include <doctest/doctest.h>

#include "base/CompletionSource.h"
#include "base/FrameLoop.h"

namespace {
struct Worker : Object {
  int Done = 0;
  Task<int> Count(CompletionSource<int> source) {
    Done += co_await source;
    co_return Done;
  }
};
}  // namespace

TEST_CASE("a running task keeps its object alive, a finished one does not") {
  auto worker = std::make_shared<Worker>();
  Weak<Worker> seen = worker;
  CompletionSource<int> source;
  auto task = worker->Count(source);
  worker = nullptr;
  REQUIRE(!seen.expired());
  source.TrySetResult(3);
  CHECK(task.IsDone());
  CHECK(seen.expired());
}

TEST_CASE("a task runs at once up to its first wait") {
  std::string trace;
  auto run = [](std::string& trace) -> Task<> {
    trace += "begin ";
    co_await NextFrame();
    trace += "end";
  };
  auto task = run(trace);
  trace += "after ";
  FrameLoop::Main().Step(0.1);
  CHECK(trace == "begin after end");
}
