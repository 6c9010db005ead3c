#pragma once
#include <pthread.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

#include "base/Event.h"

namespace Engine {

/// A thread that notices when the frame loop stands still. Made and ended on the main thread.
class HangWatchdog {
 public:
  /// `report` is called on the watchdog's thread, once for each hang, with its description and the main thread's stack.
  HangWatchdog(std::chrono::milliseconds timeOut, std::function<void(const std::string&)> report);
  ~HangWatchdog();

  /// No frames are expected in the background.
  void SetPaused(bool isPaused) { _isPaused = isPaused; }

 private:
  void Watch();

  const std::chrono::milliseconds _timeOut;
  const std::function<void(const std::string&)> _report;
  const pthread_t _mainThread = pthread_self();
  std::atomic<bool> _sawFrame = true, _isPaused = false;
  Subscription _frames;
  std::mutex _lock;
  std::condition_variable _ending;
  bool _isEnding = false;
  std::thread _thread;
};

}  // namespace Engine
