#pragma once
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

}  // namespace Features::Playfield::Finish
