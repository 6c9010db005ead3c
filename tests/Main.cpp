#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <cstdio>

#include "base/FrameLoop.h"

// Runs the tests; whatever still waits when they have ended is a fault, even if nothing leaks.
int main(int argc, char** argv) {
  FrameLoop::Main();  // this thread is the main one
  int result = doctest::Context(argc, argv).run();
  FrameLoop::Main().Close();
  auto left = UnfinishedTasks();
  for (auto& task : left) std::fprintf(stderr, "unfinished task: %s\n", task.c_str());
  return left.empty() ? result : 1;
}
