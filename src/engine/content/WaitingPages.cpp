#include "engine/content/WaitingPages.h"

#include <lz4.h>

#include <atomic>

#include "engine/content/AssetData.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/PictureMemory.h"

namespace Engine {

static std::atomic<bool> gWholePagesWait = false;

void LetWholePagesWait(bool wait) { gWholePagesWait = wait; }
bool DoWholePagesWait() { return gWholePagesWait; }

void PackWhileWaiting(ImageData& image) {
  if (!PictureDetail::IsHalf()) return;
  constexpr int kWorthIt = 256 * 1024;
  for (auto& page : image.Pages) {
    int size = int(page.Pixels.size()), most = LZ4_compressBound(size);
    if (size < kWorthIt) continue;
    auto room = PictureMemory(std::size_t(most));
    int length = LZ4_compress_default(reinterpret_cast<const char*>(page.Pixels.data()),
                                      reinterpret_cast<char*>(room.get()), size, most);
    if (length <= 0 || length > size / 2) continue;
    auto packed = std::make_shared_for_overwrite<std::uint8_t[]>(std::size_t(length));
    std::copy_n(room.get(), length, packed.get());
    page.Pixels = {packed.get(), std::size_t(length)};
    page.Memory = packed;
  }
}

void UnpackWaiting(ImagePage& page) {
  int reduction = PictureDetail::ReductionOf(page);
  auto size = std::size_t(page.Width / reduction) * std::size_t(page.Height / reduction) * 4;
  if (page.Pixels.empty() || page.Pixels.size() == size) return;
  // Memory that was in use before: fresh pages would take ten times as long as the unpacking.
  auto pixels = std::make_shared_for_overwrite<std::uint8_t[]>(size);
  LZ4_decompress_safe(reinterpret_cast<const char*>(page.Pixels.data()), reinterpret_cast<char*>(pixels.get()),
                      int(page.Pixels.size()), int(size));
  page.Pixels = {pixels.get(), size};
  page.Memory = pixels;
}

}  // namespace Engine
