#pragma once
#include "base/Errors.h"
#include "base/Task.h"

/// For tests: collects the failures of tasks that nobody awaits, while it stands. Main thread only.
class UnobservedFailures {
 public:
  UnobservedFailures() {
    _former = SetUnobservedFailureHandler([this](auto failure) { Messages.push_back(MessageOf(failure)); });
  }
  ~UnobservedFailures() { SetUnobservedFailureHandler(std::move(_former)); }
  UnobservedFailures(const UnobservedFailures&) = delete;

  std::vector<std::string> Messages;

 private:
  FailureHandler _former;
};
