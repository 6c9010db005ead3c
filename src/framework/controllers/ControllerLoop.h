#pragma once
#include "base/FrameLoop.h"
#include "framework/controllers/ControllerBase.h"

// Loops of a running controller. They end by themselves when it stops or is disposed.

/// Runs the body now and then once a frame, while the condition holds. The body may end the loop by the given source.
Task<> LoopAsync(ControllerBase& controller, std::function<bool()> condition,
                 std::function<Task<>(CancellationSource loop)> body, FramePoint point = FramePoint::Update);
/// Waits while the condition holds; a stop ends the wait as cancelled.
Task<> Latch(ControllerBase& controller, std::function<bool()> condition, FramePoint point = FramePoint::Update);
