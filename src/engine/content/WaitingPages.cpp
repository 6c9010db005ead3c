/*
 * Packs loaded pages with LZ4 until they are needed, and unpacks them in strips for whoever takes
 * the rows. Nothing marks a page as packed but its byte count, which is then smaller than its
 * pixels need; its width and height stay.
 */
#include "engine/content/WaitingPages.h"

#include <lz4.h>

#include <atomic>

#include "engine/content/AssetData.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/PieceByPiece.h"

namespace Engine {

static std::atomic<bool> gWholePagesWait = false;

void LetWholePagesWait(bool wait) { gWholePagesWait = wait; }
bool DoWholePagesWait() { return gWholePagesWait; }

void PackWhileWaiting(ImageData& image) {
  if (!PictureDetail::IsHalf()) return;
  constexpr int kWorthIt = 256 * 1024;
  for (auto& page : image.Pages) {
    int size = int(page.Pixels.size()), most = size / 2;  // else it isn't worth it
    if (size < kWorthIt) continue;
    auto room = std::make_unique_for_overwrite<std::uint8_t[]>(std::size_t(most));  // little of it is ever touched
    // Compression fails when the result doesn't fit in half the size, and the page then stays as
    // it was.
    int length = LZ4_compress_default(reinterpret_cast<const char*>(page.Pixels.data()),
                                      reinterpret_cast<char*>(room.get()), size, most);
    if (length <= 0) continue;
    auto packed = std::make_shared_for_overwrite<std::uint8_t[]>(std::size_t(length));
    std::copy_n(room.get(), length, packed.get());
    page.Pixels = {packed.get(), std::size_t(length)};
    page.Memory = packed;
  }
}

void ReadWaiting(const ImagePage& page, const TakeRows& take) {
  if (page.Pixels.empty()) return;
  int reduction = PictureDetail::ReductionOf(page), rows = page.Height / reduction;
  auto row = std::size_t(page.Width / reduction) * 4;
  if (page.Pixels.size() == row * std::size_t(rows)) return take(0, rows, page.Pixels);
  constexpr std::size_t kStrip = 128 * 1024;
  // A row longer than a strip still has to come whole, so at least one is taken.
  int most = std::max(1, int(kStrip / row));
  PieceByPiece packed(page.Pixels, std::size_t(most) * row);
  for (int first = 0; first < rows; first += most) {
    int count = std::min(most, rows - first);
    // The next strip may overwrite this one in the window, so `take` has to be done with the bytes
    // when it returns.
    take(first, count, packed.Next(std::size_t(count) * row));
  }
}

}  // namespace Engine
