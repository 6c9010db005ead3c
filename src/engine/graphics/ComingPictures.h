#pragma once
#include "base/Task.h"
#include "engine/content/ImageData.h"

namespace Engine {

/// Atlases that were loaded a moment ago and will soon be seen. Their pages go to the graphics card one by one, in the
/// time that frames leave: all at once would hold up the first picture of a window. On small displays, and in tests,
/// pages wait packed until they are seen (WaitingPages.h).
namespace ComingPictures {
void Add(const Ref<ImageData>& atlas);
/// Puts a page of the atlas that came last on the card. False when there is none to put.
bool PutPageOnCard();
/// Ends when the atlas is on the card. Ends at once when frames leave no time to put it there.
Task<> Arrival(Ref<ImageData> atlas);
}  // namespace ComingPictures

}  // namespace Engine
