#pragma once
#include <chrono>
#include <map>
#include <vector>

#include "base/Fields.h"

namespace Common {

/// Switches for developers: the file PerformanceMonitorOptions.json of the configurations. Without it nothing is noted.
struct PerformanceMonitorOptions {
  bool LifeTime = false;     ///< when objects came and went
  bool MemoryUsage = false;  ///< how much memory was in use then
  static void Describe(Fields<PerformanceMonitorOptions>& f);
};

/// Notes the lives of controllers by their class, to be looked at in the debugger: which stay, and what they cost.
/// Grows as long as the program runs. Main thread only.
class PerformanceTracker {
 public:
  using Time = std::chrono::system_clock::time_point;
  struct TrackObject {
    Weak<const Object> Tracked;
    Time Created;
    std::optional<Time> Destroyed;
  };
  struct TrackMemoryData {
    enum class State { Created, Destroyed } What;
    Time At;
    std::size_t AllocatedBytes;
  };

  explicit PerformanceTracker(const PerformanceMonitorOptions& options = {}) : _options(options) {}
  /// The result is disposed together with the object; none while nothing is noted.
  Ref<IDisposable> AddForTrackDisposable(const Object& tracked);

  std::map<std::string, std::vector<Ref<TrackObject>>> LifeTimes;
  std::map<std::string, std::vector<TrackMemoryData>> MemoryUsage;

 private:
  void NoteMemory(const std::string& type, TrackMemoryData::State what);
  PerformanceMonitorOptions _options;
};

}  // namespace Common
