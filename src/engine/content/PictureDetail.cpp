#include "engine/content/PictureDetail.h"

#include <atomic>

#include "engine/content/AssetData.h"
#include "engine/content/PictureMemory.h"
#include "engine/content/PieceByPiece.h"
#include "engine/content/WaitingPages.h"

namespace Engine {

static std::atomic<bool> gIsHalf = false;

void PictureDetail::ChooseFor(int rows) {
  constexpr int kMostForHalf = 900;
  gIsHalf = rows <= kMostForHalf;
}

bool PictureDetail::IsHalf() { return gIsHalf; }

int PictureDetail::ReductionOf(const ImagePage& page) {
  if (!gIsHalf && DoWholePagesWait()) return 1;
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

/// Each pixel is the mean of two by two. Beyond the edge the last column goes on.
static void HalveRows(const std::uint32_t* upper, const std::uint32_t* lower, int width, std::uint32_t* to) {
  int whole = width / 2, last = width - 1;
  for (int x = 0; x < whole; ++x) to[x] = MeanOf(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
  if (width % 2) to[whole] = MeanOf(upper[last], upper[last], lower[last], lower[last]);
}

void PictureDetail::Reduce(ImagePage& page) {
  if (!gIsHalf) return;
  std::size_t width = std::size_t(page.Width), row = width * 4, left = row * std::size_t(page.Height);
  std::size_t halfWidth = (width + 1) / 2, halfHeight = (std::size_t(page.Height) + 1) / 2;
  std::optional<PieceByPiece> packed;
  if (page.Pixels.size() < left) packed.emplace(page.Pixels, 2 * row);

  auto memory = PictureMemory(halfWidth * halfHeight * 4);
  auto* to = reinterpret_cast<std::uint32_t*>(memory.get());
  for (const auto* whole = page.Pixels.data(); left > 0; to += halfWidth) {
    auto size = std::min(left, 2 * row);  // the last row may stand alone
    auto* rows = reinterpret_cast<const std::uint32_t*>(packed ? packed->Next(size).data() : whole);
    HalveRows(rows, size > row ? rows + width : rows, page.Width, to);
    whole += size;
    left -= size;
  }
  if (packed && !packed->IsAtEnd()) throw ContentError("The data is damaged.");
  page.Width = int(2 * halfWidth);
  page.Height = int(2 * halfHeight);  // in which the sprites' places still count
  page.Pixels = {memory.get(), halfWidth * halfHeight * 4};
  page.Memory = memory;
}

}  // namespace Engine
