#pragma once
#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "base/Object.h"
#include "base/TypeName.h"

enum class LogLevel { Trace, Debug, Information, Warning, Error, Critical, None };

/// Takes what a part of the program has to say. Any thread.
class ILogger {
 public:
  virtual ~ILogger() = default;
  virtual void Log(LogLevel level, std::string_view text, const std::exception_ptr& failure = nullptr) = 0;
  virtual bool IsEnabled(LogLevel level) const = 0;

  void Debug(std::string_view text) { Log(LogLevel::Debug, text); }
  void Information(std::string_view text) { Log(LogLevel::Information, text); }
  void Warning(std::string_view text, const std::exception_ptr& failure = nullptr) {
    Log(LogLevel::Warning, text, failure);
  }
  void Error(std::string_view text, const std::exception_ptr& failure = nullptr) {
    Log(LogLevel::Error, text, failure);
  }
};

/// A logger whose entries begin with "[category] ".
Ref<ILogger> GetLogger(std::string category);
/// Named after a type, with its namespaces.
template <class T>
Ref<ILogger> GetLogger() {
  return GetLogger(DottedName(TypeName<T>));
}
/// Discards everything.
Ref<ILogger> NullLogger();

struct LogEntry {
  LogLevel Level;
  std::string_view Category;
  std::string_view Text;
  std::exception_ptr Failure;
  /// "[category] text", then the failure with its causes.
  std::string Line() const;
};

/// Where entries go. Called from any thread, by one at a time; must not log.
class ILogSink {
 public:
  virtual ~ILogSink() = default;
  virtual void Write(const LogEntry& entry) = 0;
};

Ref<ILogSink> MakeConsoleSink();
/// Writes to the end of the file, each entry at once: a crash loses none. Without the file it writes nothing.
Ref<ILogSink> MakeFileSink(const std::string& path);

/// All loggers write to these from now on; returns the former ones. At the start it is the console.
std::vector<Ref<ILogSink>> SetLogSinks(std::vector<Ref<ILogSink>> sinks);
/// Entries below it are dropped. At the start it is Debug.
void SetMinimumLogLevel(LogLevel level);

/// The failures of tasks that nobody awaits are logged as errors from now on.
void LogUnobservedFailures();
