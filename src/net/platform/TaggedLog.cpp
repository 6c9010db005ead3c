/*
 * Decides whether an entry is wanted, stamps it with the local time and hands it to the targets.
 * Logger only holds its tag and category, while the rules and targets are in the shared LogConfig.
 */
#include "net/platform/TaggedLog.h"

#include "base/Errors.h"
#include "common/time/RealTime.h"

namespace ZIzo {

std::string_view LabelOf(LogLevel level) {
  // In the order of LogLevel, and all five characters wide so that entries line up.
  constexpr std::string_view kLabels[] = {"TRACE", "DEBUG", "INFO ", "WARN ", "ERROR", "FATAL"};
  if (level >= LogLevel::None) throw InvalidOperation("Unsupported LogLevel: " + std::to_string(int(level)));
  return kLabels[size_t(level)];
}

bool LogConfig::IsLogEnabled(const std::string& tag, LogLevel level, std::int64_t category) const {
  auto passes = [&](auto& filters, auto& key) {
    // A filter for the key takes the place of Levels. Tag and category must both pass, so a level
    // that is off in Levels gets through only if each of them has a filter that holds it.
    auto range = filters.find(key);
    return range == filters.end() ? level < LogLevel::None && Levels[size_t(level)] : range->second.Holds(level);
  };
  return IsEnabled && passes(TagFilters, tag) && !(category & ~CategoryMask) && passes(CategoryFilters, category);
}

Logger::Logger(std::string tag, Ref<const LogConfig> config, std::int64_t category)
    : _tag(std::move(tag)), _config(std::move(config)), _category(category) {
  if (_tag.empty()) throw ArgumentNull("tag");
}

void Logger::Log(LogLevel level, std::string_view text, const std::exception_ptr& failure) {
  if (!IsEnabled(level)) return;
  double now = Common::RealTime::GetCurrentUtcTime() + Common::GetCurrentUtcOffsetInSeconds();
  Entry entry{level, _tag, text, _category, now, failure};
  for (auto& target : _config->Targets) {
    // Caught for each target, so that one that fails doesn't keep the entry from the next.
    try {
      if (target.Levels.Holds(level)) target.Write((target.Format ? target.Format : _config->Format)(entry));
    } catch (const std::exception&) {  // there is nowhere to report it
    }
  }
}

}  // namespace ZIzo
