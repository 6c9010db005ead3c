#pragma once
#include <fmt/core.h>

#include <exception>
#include <string>
#include <string_view>

#include "base/EnumNames.h"
#include "base/Object.h"

namespace Corvane::Logging {

/// Levels, and masks of them.
enum class LogLevel {
  None = 0,
  Debug = 1,
  Info = 2,
  Warning = 4,
  Error = 8,
  UpWarning = 12,
  UpInfo = 14,
  UpDebug = 15,
  All = 15
};

struct LogContext {
  std::string Scope = "Corvane";
};

class ILogHandler {
 public:
  virtual ~ILogHandler() = default;
  virtual void Log(LogLevel level, const LogContext& context, std::string_view tag, std::string_view message,
                   const std::exception_ptr& failure) = 0;
};

/// Every line of the real-time library and of the messaging client passes here: into the emergency log, and through the
/// mask to the application's handler.
struct LogManager {
  static inline Ref<ILogHandler> Handler;
  static inline Logging::LogLevel LogLevel = Logging::LogLevel::UpInfo;

  static void LogMessage(Logging::LogLevel level, const LogContext& context, std::string_view tag,
                         std::string_view message, const std::exception_ptr& failure);
  /// Whether a line of this level would go anywhere.
  static bool IsHeard(Logging::LogLevel level);
};

/// A value as the library's texts show it: "True", the name of an enumeration's member.
template <class T>
decltype(auto) Shown(const T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    return std::string_view(value ? "True" : "False");
  } else if constexpr (std::is_enum_v<T>) {
    return ToText(value);
  } else {
    return (value);
  }
}

/// The pattern with a value in the place of each "{}".
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
  return [&](const auto&... shown) { return fmt::vformat(pattern, fmt::make_format_args(shown...)); }(Shown(values)...);
}

/// Writes the lines of one class. A line that nobody would hear is not put together.
class Logger {
 public:
  explicit Logger(std::string_view tag, LogContext context = {}) : _tag(tag), _context(std::move(context)) {}
  const LogContext& Context() const { return _context; }
  /// The same logger with "ConnectionId 7: " before each line.
  Logger About(const std::string& connectionId) const;

  /// Each takes a pattern with its values, and before them a failure where there is one.
  void Debug(const auto&... line) const { Write(LogLevel::Debug, line...); }
  void Info(const auto&... line) const { Write(LogLevel::Info, line...); }
  void Warn(const auto&... line) const { Write(LogLevel::Warning, line...); }
  void Error(const auto&... line) const { Write(LogLevel::Error, line...); }

 private:
  void Write(LogLevel level, std::string_view pattern, const auto&... values) const {
    Write(level, std::exception_ptr(), pattern, values...);
  }
  void Write(LogLevel level, const std::exception_ptr& failure, std::string_view pattern, const auto&... values) const {
    if (!LogManager::IsHeard(level)) return;
    LogManager::LogMessage(level, _context, _tag, _prefix + Format(pattern, values...), failure);
  }

  std::string_view _tag;  // a literal
  LogContext _context;
  std::string _prefix;
};

}  // namespace Corvane::Logging

namespace Corvane {
using Logging::Format;
using Logging::LogContext;
using Logging::Logger;
}  // namespace Corvane
