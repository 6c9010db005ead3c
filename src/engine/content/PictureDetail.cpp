#include "engine/content/PictureDetail.h"

#include <atomic>

#include "engine/content/PictureMemory.h"

namespace Engine {

static std::atomic<bool> gIsHalf = false;

void PictureDetail::ChooseFor(int rows) {
  constexpr int kMostForHalf = 900;
  gIsHalf = rows <= kMostForHalf;
}

int PictureDetail::ReductionOf(const ImagePage& page) {
  return page.Pixels.size() < std::size_t(page.Width) * page.Height * 4 ? 2 : 1;
}

namespace {
struct Pixels {
  std::uint32_t* First;
  int Width, Height;
  std::size_t Count() const { return std::size_t(Width) * Height; }
};
}  // namespace

/// The mean of four pixels. Every other channel is added up in one number, which leaves room for the sums.
static std::uint32_t MeanOf(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t kOthers = 0x00ff00ff, kRounding = 0x00020002;
  auto mean = [](std::uint32_t sum) { return ((sum + kRounding) >> 2) & kOthers; };
  std::uint32_t low = (a & kOthers) + (b & kOthers) + (c & kOthers) + (d & kOthers);
  std::uint32_t high = (a >> 8 & kOthers) + (b >> 8 & kOthers) + (c >> 8 & kOthers) + (d >> 8 & kOthers);
  return mean(low) | mean(high) << 8;
}

/// Each pixel is the mean of two by two. Beyond the edge the last column and row go on.
static void Halve(const Pixels& from, const Pixels& to) {
  int whole = from.Width / 2, last = from.Width - 1;
  for (int y = 0; y < to.Height; ++y) {
    auto* upper = from.First + std::size_t(std::min(2 * y, from.Height - 1)) * from.Width;
    auto* lower = from.First + std::size_t(std::min(2 * y + 1, from.Height - 1)) * from.Width;
    auto* into = to.First + std::size_t(y) * to.Width;
    for (int x = 0; x < whole; ++x) into[x] = MeanOf(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
    for (int x = whole; x < to.Width; ++x) into[x] = MeanOf(upper[last], upper[last], lower[last], lower[last]);
  }
}

void PictureDetail::Reduce(ImagePage& page) {
  if (!gIsHalf) return;
  Pixels whole{reinterpret_cast<std::uint32_t*>(const_cast<std::uint8_t*>(page.Pixels.data())), page.Width,
               page.Height};
  Pixels half{nullptr, (page.Width + 1) / 2, (page.Height + 1) / 2};
  auto memory = PictureMemory(half.Count() * 4);
  half.First = reinterpret_cast<std::uint32_t*>(memory.get());
  Halve(whole, half);
  page.Width = 2 * half.Width, page.Height = 2 * half.Height;  // in which the sprites' places still count
  page.Pixels = {memory.get(), half.Count() * 4};
  page.Memory = memory;
}

}  // namespace Engine
