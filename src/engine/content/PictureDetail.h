#pragma once
#include "engine/content/ImageData.h"

namespace Engine::PictureDetail {

/// Chooses how finely the pictures of the content are loaded from now on. On a display with at most 900 rows nearly all
/// of them appear at half their size or less, so half is all that is kept: a quarter of the memory, and of the time to
/// hand them to the graphics card. `rows` are those of the largest display that the window can come to.
void ChooseFor(int rows);

/// Any thread. Leaves the page as it is when the detail is full.
void Reduce(ImagePage& page);
/// How much wider and higher the page says it is than its pixels are.
int ReductionOf(const ImagePage& page);

/// A picture of half the size, whose pixels are the mean of two by two. The last column or row of an odd size stands
/// for itself, or is left out when `keepsLast` is false.
struct Half {
  Half(std::span<const std::uint8_t> pixels, int width, int height, bool keepsLast);
  int Width, Height;
  Ref<std::uint8_t[]> Memory;
  std::span<const std::uint8_t> Pixels() const { return {Memory.get(), std::size_t(Width) * Height * 4}; }
};

}  // namespace Engine::PictureDetail
