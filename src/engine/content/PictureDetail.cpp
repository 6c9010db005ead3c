#include "engine/content/PictureDetail.h"

#include <atomic>

#include "engine/content/PictureMemory.h"

namespace Engine {

static std::atomic<bool> gIsHalf = false;

void PictureDetail::ChooseFor(int rows) {
  constexpr int kMostForHalf = 900;
  gIsHalf = rows <= kMostForHalf;
}

void PictureDetail::Reduce(ImagePage& page) {
  if (!gIsHalf) return;
  Half half(page.Pixels, page.Width, page.Height, true);
  page.Width = 2 * half.Width, page.Height = 2 * half.Height;  // in which the sprites' places still count
  page.Pixels = half.Pixels();
  page.Memory = half.Memory;
}

int PictureDetail::ReductionOf(const ImagePage& page) {
  return page.Pixels.size() < std::size_t(page.Width) * page.Height * 4 ? 2 : 1;
}

/// The mean of four pixels. Every other channel is added up in one number, which leaves room for the sums.
static std::uint32_t MeanOf(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t kOthers = 0x00ff00ff, kRounding = 0x00020002;
  auto mean = [](std::uint32_t sum) { return ((sum + kRounding) >> 2) & kOthers; };
  std::uint32_t low = (a & kOthers) + (b & kOthers) + (c & kOthers) + (d & kOthers);
  std::uint32_t high = (a >> 8 & kOthers) + (b >> 8 & kOthers) + (c >> 8 & kOthers) + (d >> 8 & kOthers);
  return mean(low) | mean(high) << 8;
}

PictureDetail::Half::Half(std::span<const std::uint8_t> pixels, int width, int height, bool keepsLast)
    : Width((width + keepsLast) / 2),
      Height((height + keepsLast) / 2),
      Memory(PictureMemory(std::size_t(Width) * Height * 4)) {
  auto* from = reinterpret_cast<const std::uint32_t*>(pixels.data());
  for (int y = 0; y < Height; ++y) {
    auto* upper = from + std::size_t(2 * y) * width;
    auto* lower = 2 * y + 1 < height ? upper + width : upper;
    auto* to = reinterpret_cast<std::uint32_t*>(Memory.get()) + std::size_t(y) * Width;
    for (int x = 0; x < width / 2; ++x) to[x] = MeanOf(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
    if (width / 2 < Width)
      to[width / 2] = MeanOf(upper[width - 1], upper[width - 1], lower[width - 1], lower[width - 1]);
  }
}

}  // namespace Engine
