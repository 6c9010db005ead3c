#pragma once
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "net/realtime/shared/Settings.h"
#include "net/realtime/shared/Tasks.h"

// What the tests of the real-time library share.

namespace Corvane {

/// Lets the time pass in frames of 10 ms.
inline void Pass(int milliseconds = 10) {
  for (; milliseconds > 0; milliseconds -= 10) {
    Workers::WaitUntilIdle();
    FrameLoop::Main().Step(0.01);
  }
}

template <class T>
std::exception_ptr RunToFailure(Task<T> task) {
  try {
    RunToEnd(std::move(task));
  } catch (...) {
    return std::current_exception();
  }
  return nullptr;
}

/// Milliseconds since it was made.
struct Stopwatch {
  double Start = FrameLoop::Main().Now(Clock::Real);
  int operator()() const { return int(std::lround((FrameLoop::Main().Now(Clock::Real) - Start) * 1000)); }
};

inline ConnectionEndpoint TestEndpoint(const std::string& address = "https://h/base") {
  return {address, std::nullopt, "a+b/c=", "/topic", "/auth"};
}

/// Collects every line of the library while it stands, with the failures.
class LibraryLog {
 public:
  LibraryLog() {
    Logging::LogManager::Handler = _lines;
    Logging::LogManager::LogLevel = Logging::LogLevel::All;
  }
  ~LibraryLog() { Logging::LogManager::Handler = nullptr; }
  bool Has(std::string_view part) const { return _lines->Text.contains(part); }

 private:
  struct Collector : Logging::ILogHandler {
    void Log(Logging::LogLevel, const LogContext&, std::string_view, std::string_view message,
             const std::exception_ptr& failure) override {
      Text.append(message).append(failure ? " " + BuildReasonForException(failure) : "").append("\n");
    }
    std::string Text;
  };
  Ref<Collector> _lines = std::make_shared<Collector>();
};

}  // namespace Corvane
