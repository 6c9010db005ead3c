#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>

#include "base/FrameLoop.h"
#include "base/Kept.h"
#include "base/Log.h"

namespace {
/// An error in the log fails the test. One that expects it collects the log itself, see LogCapture. Templates that
/// were missing are listed in a file.
struct UnexpectedErrors : ILogSink {
  void Write(const LogEntry& entry) override {
    if (entry.Category == "GreyBox") std::ofstream("build/grey-boxes.txt", std::ios::app) << entry.Text << '\n';
    if (entry.Level < LogLevel::Error) return;
    if (doctest::is_running_in_test) {
      FAIL_CHECK("logged: ", entry.Line());
    } else {
      std::fprintf(stderr, "%s\n", entry.Line().c_str());
    }
  }
};
}  // namespace

// Runs the tests; whatever still waits when they have ended is a fault, even if nothing leaks.
int main(int argc, char** argv) {
  FrameLoop::Main();  // this thread is the main one
  // Several tests run at a time: threads that paint for one of them cost more than they save.
  setenv("LP_NUM_THREADS", "0", false);
  KeptContent::Since = std::time(nullptr);
  LogUnobservedFailures();
  SetLogSinks({std::make_shared<UnexpectedErrors>()});
  int result = doctest::Context(argc, argv).run();
  FrameLoop::Main().Close();
  auto left = UnfinishedTasks();
  for (auto& task : left) std::fprintf(stderr, "unfinished task: %s\n", task.c_str());
  return left.empty() ? result : 1;
}
