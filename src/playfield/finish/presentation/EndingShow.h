#pragma once
#include "base/Log.h"
#include "base/Task.h"
#include "presentation/components/Controls.h"

namespace Features::Playfield::Finish {

/// Keeps the player's touches away while it lives, however the work ends that it stands in.
class InputLock {
 public:
  explicit InputLock(Common::CanvasLocker& locker) : _locker(locker) { locker.Lock(); }
  ~InputLock() {
    if (_locker) _locker->Unlock();
  }
  InputLock(const InputLock&) = delete;

 private:
  Engine::Link<Common::CanvasLocker> _locker;  // goes with the scene
};

/// Waits for a part of the show at the end of a level. The level's states wait for its end without a limit, so the show
/// goes on whatever becomes of a part: only the end of the level's world stops it.
inline Task<> PlayPart(Task<> part, CancellationToken level) {
  try {
    co_await std::move(part);
  } catch (const OperationCanceled&) {  // something that it moves has gone
    level.ThrowIfCancelled();
  } catch (...) {
    GetLogger("Playfield")->Error("A part of the level's end has failed", std::current_exception());
  }
}

}  // namespace Features::Playfield::Finish
