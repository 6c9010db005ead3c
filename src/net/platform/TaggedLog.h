#pragma once
#include <bitset>
#include <functional>
#include <limits>
#include <map>
#include <vector>

#include "base/Log.h"

/// A log with filters by tag and category, for the client libraries of the services. It stands behind ILogger, and with
/// the default configuration it writes nothing. In the game those libraries write to the game's own log.
namespace ZIzo {

/// Five letters each: "INFO ".
std::string_view LabelOf(LogLevel level);

struct LevelRange {
  LogLevel Min = LogLevel::Trace, Max = LogLevel::Critical;
  bool Holds(LogLevel level) const { return Min <= level && level <= Max; }
};

struct Entry {
  LogLevel Level;
  std::string_view Tag, Message;
  std::int64_t Category;
  double TimeStamp;  ///< local time, in seconds since 1970
  std::exception_ptr Failure;
};
using Formatter = std::function<std::string(const Entry&)>;

struct Target {
  LevelRange Levels;
  std::function<void(const std::string&)> Write;
  Formatter Format = {};  ///< none: the configuration's
};

struct LogConfig {
  bool IsEnabled = true;
  std::bitset<6> Levels;  ///< by level; they hold where a tag or a category has no range of its own
  std::map<std::string, LevelRange> TagFilters;
  std::map<std::int64_t, LevelRange> CategoryFilters;
  std::int64_t CategoryMask = std::numeric_limits<std::int64_t>::max();
  Formatter Format = [](const Entry&) { return std::string(); };
  std::vector<Target> Targets;

  bool IsLogEnabled(const std::string& tag, LogLevel level, std::int64_t category) const;
};

class Logger : public ILogger {
 public:
  explicit Logger(std::string tag, Ref<const LogConfig> config = std::make_shared<LogConfig>(),
                  std::int64_t category = 0);
  /// A target that fails doesn't hold up the others, nor the caller.
  void Log(LogLevel level, std::string_view text, const std::exception_ptr& failure = nullptr) override;
  bool IsEnabled(LogLevel level) const override { return _config->IsLogEnabled(_tag, level, _category); }

 private:
  std::string _tag;
  Ref<const LogConfig> _config;
  std::int64_t _category;
};

}  // namespace ZIzo
