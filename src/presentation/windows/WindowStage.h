#pragma once
#include "engine/scene/Node.h"

namespace Common {

/// The open windows with a frame, from the lowest. Only the frame of the uppermost is seen, as two titles above one
/// another are hard to read. A lower one comes back when nothing lies above it any more.
namespace WindowStage {
void Enter(Engine::Node& frame);
void Leave(const Engine::Node& frame);
/// None when no window is open.
Engine::Node* Uppermost();
}  // namespace WindowStage

}  // namespace Common
