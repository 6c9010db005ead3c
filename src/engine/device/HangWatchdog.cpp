#include "engine/device/HangWatchdog.h"

#include <execinfo.h>

#include <csignal>
#include <cstdlib>

#include "base/FrameLoop.h"

namespace Engine {

static constexpr int kStackSignal = SIGUSR2, kMostStackFrames = 64;
static void* gHungFrames[kMostStackFrames];
static std::atomic<int> gHungFrameCount = 0;

static void NoteOwnStack(int) { gHungFrameCount = backtrace(gHungFrames, kMostStackFrames); }

/// Empty when the thread doesn't answer, as while it waits for the disk.
static std::string StackOf(pthread_t thread) {
  gHungFrameCount = 0;
  pthread_kill(thread, kStackSignal);
  for (int tries = 0; tries < 100 && !gHungFrameCount; ++tries)
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  int count = gHungFrameCount;
  std::string stack;
  char** lines = count ? backtrace_symbols(gHungFrames, count) : nullptr;
  for (int i = 0; lines && i < count; ++i) stack.append(lines[i]).append("\n");
  std::free(lines);
  return stack;
}

HangWatchdog::HangWatchdog(std::chrono::milliseconds timeOut, std::function<void(const std::string&)> report)
    : _timeOut(timeOut), _report(std::move(report)) {
  NoteOwnStack(0);  // the first call loads a library, which a signal's handler may not do
  struct sigaction action{};
  action.sa_handler = NoteOwnStack;
  action.sa_flags = SA_RESTART;
  sigaction(kStackSignal, &action, nullptr);
  _frames = FrameLoop::Main().Attach(FramePoint::Start, [this] { _sawFrame.store(true, std::memory_order_relaxed); });
  _thread = std::thread([this] { Watch(); });
}

HangWatchdog::~HangWatchdog() {
  {
    std::lock_guard lock(_lock);
    _isEnding = true;
  }
  _ending.notify_one();
  _thread.join();
}

// Looks are counted in place of time: while the whole process is stopped, by a debugger or by sleep, none are made.
void HangWatchdog::Watch() {
  constexpr int kLooks = 10;
  int looksWithoutFrame = 0;
  std::unique_lock lock(_lock);
  while (!_ending.wait_for(lock, _timeOut / kLooks, [this] { return _isEnding; })) {
    if (_sawFrame.exchange(false) || _isPaused) {
      looksWithoutFrame = 0;
    } else if (++looksWithoutFrame == kLooks) {
      _report("The main thread has not answered for " + std::to_string(_timeOut.count()) + " ms.\n" +
              StackOf(_mainThread));
    }
  }
}

}  // namespace Engine
