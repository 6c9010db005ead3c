#pragma once
#include "engine/content/ImageData.h"

namespace Engine::PictureDetail {

/// Chooses how finely the pictures of the content are loaded from now on. On a display with at most 900 rows nearly all
/// of them appear at half their size or less, so half is all that is kept: a quarter of the memory, and of the time to
/// hand them to the graphics card. `rows` are those of the largest display that the window can come to.
void ChooseFor(int rows);
bool IsHalf();

/// Any thread. Leaves the page as it is when the detail is full. A page with fewer bytes than pixels is still packed.
void Reduce(ImagePage& page);
/// How much wider and higher the page says it is than its pixels are.
int ReductionOf(const ImagePage& page);

}  // namespace Engine::PictureDetail
