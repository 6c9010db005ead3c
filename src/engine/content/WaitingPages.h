#pragma once
#include <functional>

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

/// Some rows of a page, the first one counted from the top.
using TakeRows = std::function<void(int first, int rows, std::span<const std::uint8_t> pixels)>;
/// Hands out all of the page, for the graphics card. What waits packed comes strip by strip: room for all of it at once
/// would be more than the game needs at any other time, and takes longer to touch than to fill.
void ReadWaiting(const ImagePage& page, const TakeRows& take);

}  // namespace Engine
