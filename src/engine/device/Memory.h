#pragma once
#include <cstdint>

namespace Engine {

/// How much of the device's memory the program holds now; 0 where the system doesn't say.
std::int64_t UsedMemoryBytes();

}  // namespace Engine
