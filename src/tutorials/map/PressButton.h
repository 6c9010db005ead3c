#pragma once
#include "base/Cancellation.h"
#include "base/FrameLoop.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"

namespace Common::Tutorial {

/// Presses a button below a lesson's mask as a finger would, slowly enough to be seen.
inline Task<> PressButton(Engine::Link<Engine::Node> button, CancellationToken token) {
  constexpr double kAnimationButtonDelay = 0.2;
  Engine::PointerEvent finger;
  Engine::Send(*button, &Engine::IPointerDown::OnPointerDown, finger);
  co_await Delay(kAnimationButtonDelay, token);
  Engine::Send(*button, &Engine::IPointerUp::OnPointerUp, finger);
  co_await Delay(kAnimationButtonDelay, token);
  Engine::Submit(*button);
}

}  // namespace Common::Tutorial
