#pragma once
#include "engine/content/ImageData.h"

namespace Engine {

/// Any thread. Much is loaded before it is seen, such as the pictures of popups. On small displays, which small devices
/// have, it waits packed.
void PackWhileWaiting(ImageData& image);

/// Before the page goes to the graphics card.
void UnpackWaiting(ImagePage& page);

}  // namespace Engine
