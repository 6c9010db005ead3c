#pragma once
#include "base/Log.h"

/// For tests: collects what is logged while it stands, in place of the usual sinks. So errors that a test expects do
/// not fail it.
class LogCapture {
 public:
  LogCapture() : _former(SetLogSinks({_lines})) {}
  ~LogCapture() { SetLogSinks(std::move(_former)); }
  LogCapture(const LogCapture&) = delete;

  /// The entries of this level or above, without their failures: "[Shop] The price is missing".
  std::vector<std::string> Lines(LogLevel from = LogLevel::Trace) const {
    std::vector<std::string> found;
    for (auto& [level, line] : _lines->Entries) {
      if (level >= from) found.push_back(line);
    }
    return found;
  }

 private:
  struct Collector : ILogSink {
    void Write(const LogEntry& entry) override {
      Entries.emplace_back(entry.Level, LogEntry{entry.Level, entry.Category, entry.Text, nullptr}.Line());
    }
    std::vector<std::pair<LogLevel, std::string>> Entries;
  };
  Ref<Collector> _lines = std::make_shared<Collector>();
  std::vector<Ref<ILogSink>> _former;
};
