/*
 * Checks logging from the caller's side: entries reach whichever sinks are set at that moment,
 * failures of forgotten tasks become error entries, and two threads may log at once. Each case
 * puts its own sinks in place and restores the former ones, by hand or through LogCapture.
 */
#include "base/Log.h"

#include <doctest/doctest.h>

#include <thread>

#include "base/Errors.h"
#include "base/Files.h"
#include "base/LogCapture.h"
#include "base/Task.h"
#include "base/TestFolder.h"

namespace {
struct Bakery {};
}  // namespace

TEST_CASE("entries carry their category and what failed, with its causes") {
  TestFolder folder;
  auto path = (folder.Path / "log").string();
  auto former = SetLogSinks({MakeFileSink(path)});
  auto cause = std::make_exception_ptr(InvalidOperation("no shelf"));
  GetLogger<Bakery>()->Warning("empty", std::make_exception_ptr(Error("no goods", cause)));
  // Trace lies below Debug, the minimum at the start, so the file must not show it.
  GetLogger("Global")->Log(LogLevel::Trace, "dropped");
  SetLogSinks(std::move(former));
  // The file sink is already replaced here, so this entry must stay out of the file.
  GetLogger("Global")->Debug("elsewhere");
  CHECK(Files::Read(path) ==
        "[(anonymous namespace).Bakery] empty\nError: no goods\n ---> InvalidOperation: no shelf\n");
}

TEST_CASE("failures of tasks that nobody awaits are errors in the log") {
  LogCapture log;
  LogUnobservedFailures();
  [](int) -> Task<> {
    throw Error("lost");
    co_return;
  }(0)
                 .Forget();
  CHECK(log.Lines(LogLevel::Error) == std::vector<std::string>{"[Tasks] A task failed"});
}

TEST_CASE("threads log side by side") {
  LogCapture log;
  auto work = [] {
    auto logger = GetLogger("Worker");
    for (int i = 0; i < 1000; ++i) logger->Information("step");
  };
  std::thread other(work);
  work();
  other.join();
  CHECK(log.Lines().size() == 2000);
}
