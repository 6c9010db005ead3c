#pragma once
#include "base/FrameLoop.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Playfield::Views {

/// Nobody waits for it. Cancelled before its time, the sound isn't heard.
inline void PlayAfter(Engine::Link<Common::Audio> sound, float seconds, CancellationToken token) {
  [=](this auto) -> Task<> {
    co_await Delay(seconds, token);
    sound->Play();
  }()
                        .Forget();
}

}  // namespace Features::Playfield::Views
