#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <cstdio>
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
  KeptContent::Since = std::time(nullptr);
  LogUnobservedFailures();
  SetLogSinks({std::make_shared<UnexpectedErrors>()});
  int result = doctest::Context(argc, argv).run();
  FrameLoop::Main().Close();
  auto left = UnfinishedTasks();
  for (auto& task : left) std::fprintf(stderr, "unfinished task: %s\n", task.c_str());
  return left.empty() ? result : 1;
}
