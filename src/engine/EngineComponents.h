#pragma once

namespace Engine {

/// Makes the engine's components known by their names. The scene does it.
void RegisterEngineComponents();

}  // namespace Engine
