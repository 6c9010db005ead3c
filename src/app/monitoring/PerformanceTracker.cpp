#include "app/monitoring/PerformanceTracker.h"

#include <malloc.h>

#include "base/Disposables.h"

namespace Common {

void PerformanceMonitorOptions::Describe(Fields<PerformanceMonitorOptions>& f) {
  f("lifeTime", &PerformanceMonitorOptions::LifeTime);
  f("memoryUsage", &PerformanceMonitorOptions::MemoryUsage);
}

Ref<IDisposable> PerformanceTracker::AddForTrackDisposable(const Object& tracked) {
  if (!_options.LifeTime && !_options.MemoryUsage) return nullptr;
  auto type = DottedName(TypeNameOf(typeid(tracked)));
  auto record = std::make_shared<TrackObject>(tracked.weak_from_this(), std::chrono::system_clock::now());
  if (_options.LifeTime) LifeTimes[type].push_back(record);
  NoteMemory(type, TrackMemoryData::State::Created);
  return std::make_shared<Disposable>([this, type, record] {
    record->Destroyed = std::chrono::system_clock::now();
    NoteMemory(type, TrackMemoryData::State::Destroyed);
  });
}

void PerformanceTracker::NoteMemory(const std::string& type, TrackMemoryData::State what) {
  if (_options.MemoryUsage) {
    MemoryUsage[type].push_back({what, std::chrono::system_clock::now(), mallinfo2().uordblks});
  }
}

}  // namespace Common
