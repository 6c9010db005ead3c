#pragma once
#include <cstdint>

#include "base/Object.h"

namespace Engine {

/// Room for the pixels of a picture, and other large blocks. It comes from the system in large pieces, and goes back to
/// it when the picture is on the graphics card. Touching small pages for the first time takes longer than unpacking
/// into them.
Ref<std::uint8_t[]> PictureMemory(std::size_t size);

}  // namespace Engine
