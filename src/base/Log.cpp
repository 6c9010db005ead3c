/*
 * Sends log entries to a shared, replaceable set of sinks. A logger holds only its category; the
 * minimum level and the sinks are in one Output, so a change reaches loggers that were handed out
 * before. An entry passes the level test, then goes to each sink in turn under the lock. Failures
 * of tasks and event handlers arrive by the same way.
 */
#include "base/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <mutex>

#include "base/Errors.h"
#include "base/Event.h"
#include "base/Task.h"

namespace {
struct Output {
  // Atomic, so that a disabled entry is turned away without taking the lock.
  std::atomic<LogLevel> Minimum = LogLevel::Debug;
  std::mutex Lock;
  std::vector<Ref<ILogSink>> Sinks = {MakeConsoleSink()};
};
Output& TheOutput() {
  static auto* output = new Output;  // never ends: threads and static objects may log until the very last
  return *output;
}

class CategoryLogger : public ILogger {
 public:
  explicit CategoryLogger(std::string category) : _category(std::move(category)) {}
  void Log(LogLevel level, std::string_view text, const std::exception_ptr& failure) override {
    if (!IsEnabled(level)) return;
    auto& output = TheOutput();
    // Held while the sinks write, so entries of several threads keep one order in all of them. A
    // sink must not log or call SetLogSinks from Write: the mutex cannot be taken twice by one
    // thread.
    std::lock_guard hold(output.Lock);
    for (auto& sink : output.Sinks) sink->Write({level, _category, text, failure});
  }
  bool IsEnabled(LogLevel level) const override {
    return level != LogLevel::None && level >= TheOutput().Minimum.load(std::memory_order_relaxed);
  }

 private:
  std::string _category;
};

class SilentLogger : public ILogger {
  void Log(LogLevel, std::string_view, const std::exception_ptr&) override {}
  bool IsEnabled(LogLevel) const override { return false; }
};

/// Writes each entry with one call, so nothing waits in a buffer and lines of several processes don't mix.
class DescriptorSink : public ILogSink {
 public:
  DescriptorSink(int descriptor, bool owned) : _descriptor(descriptor), _owned(owned) {}
  ~DescriptorSink() override {
    if (_owned && _descriptor >= 0) ::close(_descriptor);
  }
  void Write(const LogEntry& entry) override {
    auto line = entry.Line() + '\n';
    // A full disk must not end the game, and there is nowhere left to say it.
    for (std::string_view rest = line; !rest.empty() && _descriptor >= 0;) {
      // May take only part of the line, so the loop goes on with the rest; a signal just repeats
      // the call.
      auto written = ::write(_descriptor, rest.data(), rest.size());
      if (written < 0 && errno == EINTR) continue;
      if (written <= 0) break;
      rest.remove_prefix(size_t(written));
    }
  }

 private:
  int _descriptor;
  bool _owned;
};
}  // namespace

std::string LogEntry::Line() const {
  std::string line = "[";
  line.append(Category).append("] ").append(Text);
  if (Failure) line.append("\n").append(DescribeFailure(Failure));
  return line;
}

Ref<ILogger> GetLogger(std::string category) { return std::make_shared<CategoryLogger>(std::move(category)); }

Ref<ILogger> NullLogger() {
  static auto logger = std::make_shared<SilentLogger>();
  return logger;
}

Ref<ILogSink> MakeConsoleSink() { return std::make_shared<DescriptorSink>(STDERR_FILENO, false); }

Ref<ILogSink> MakeFileSink(const std::string& path) {
  // A failed open gives -1, and such a sink drops its entries silently.
  int descriptor = ::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  return std::make_shared<DescriptorSink>(descriptor, true);
}

std::vector<Ref<ILogSink>> SetLogSinks(std::vector<Ref<ILogSink>> sinks) {
  auto& output = TheOutput();
  std::lock_guard hold(output.Lock);
  // The caller gets the former sinks and can put them back.
  return std::exchange(output.Sinks, std::move(sinks));
}

void SetMinimumLogLevel(LogLevel level) { TheOutput().Minimum = level; }

void LogUnobservedFailures() {
  SetUnobservedFailureHandler(
      [logger = GetLogger("Tasks")](std::exception_ptr failure) { logger->Error("A task failed", failure); });
}

void EventDetail::LogFailure(const std::exception_ptr& failure) {
  // A cancelled handler has ended as asked and is not reported.
  if (!IsCancellation(failure)) GetLogger("Global")->Error("Error in the handler", failure);
}
