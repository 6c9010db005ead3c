#pragma once
#include "engine/Forward.h"

class Container;

namespace Common {

/// Binds what stands in the scene as long as the game runs, made from the template "Scene": the cameras of all screens
/// by their CameraId, the canvas above everything and what locks it.
void InstallScene(Container& container, Engine::Node& scene);

}  // namespace Common
