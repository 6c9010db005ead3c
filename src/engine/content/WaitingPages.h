#pragma once
#include "engine/content/ImageData.h"

// Much is loaded before it is seen, such as the pictures of popups. On small displays, which small devices have, it
// waits packed. Whole pictures would take too long to unpack within a frame.

namespace Engine {

/// For tests, which paint few of the pictures that they load: from now on whole ones wait too, as the bundles have
/// them.
void LetWholePagesWait(bool wait);
bool DoWholePagesWait();

/// Any thread.
void PackWhileWaiting(ImageData& image);

/// Before the page goes to the graphics card.
void UnpackWaiting(ImagePage& page);

}  // namespace Engine
