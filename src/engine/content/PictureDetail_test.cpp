/*
 * Checks the halving of pictures pixel by pixel, first on a tiny page at both details, then on a
 * larger one handed in both plain and packed. The small result then goes through PackWhileWaiting
 * and ReadWaiting and has to come out unchanged. The detail is one setting for the whole program,
 * so it is chosen before a page is reduced.
 */
#include "engine/content/PictureDetail.h"

#include <doctest/doctest.h>

#include "engine/content/BundleFormat.h"
#include "engine/content/WaitingPages.h"

using namespace Engine;

TEST_CASE("a small display gets pictures of half the size, whose sprites keep their places") {
  std::vector<std::uint32_t> pixels{0x08080808, 0x10101010, 0x20202020,  //
                                    0x08080808, 0x10101010, 0x20202020,  //
                                    0xffffffff, 0xffffffff, 0xffffffff};
  // 0x08, 0x10, 0x08 and 0x10 make 0x0c. The third column has no neighbour and is averaged with
  // itself, and so is the third row.
  std::vector<std::uint32_t> reduced{0x0c0c0c0c, 0x20202020, 0xffffffff, 0xffffffff};
  struct Case {
    int Rows;
    std::vector<std::uint32_t> Kept;
    int Side, Reduction;
  };
  for (auto& [rows, kept, side, reduction] : {Case{720, reduced, 4, 2}, Case{1080, pixels, 3, 1}}) {
    PictureDetail::ChooseFor(rows);
    ImagePage page{3, 3, {reinterpret_cast<const std::uint8_t*>(pixels.data()), pixels.size() * 4}, nullptr, nullptr};
    PictureDetail::Reduce(page);
    auto* from = reinterpret_cast<const std::uint32_t*>(page.Pixels.data());
    CHECK(std::vector(from, from + page.Pixels.size() / 4) == kept);
    CHECK(page.Width == side);  // a sprite's place divided by this finds the same part of the picture
    CHECK(page.Height == side);
    CHECK(PictureDetail::ReductionOf(page) == reduction);
  }
}

TEST_CASE("a page that is still packed becomes the same small picture, and waits packed again") {
  PictureDetail::ChooseFor(720);
  // Both sides are odd, so 401 by 300 pixels are left: 481,200 bytes, enough for PackWhileWaiting,
  // which passes over pages below 256 KiB.
  constexpr int kWidth = 801, kHeight = 599;
  std::vector<std::uint32_t> pixels(std::size_t(kWidth) * kHeight);
  for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i] = std::uint32_t(i / 40 * 0x01030507);
  std::string bytes(reinterpret_cast<const char*>(pixels.data()), pixels.size() * 4);
  auto packed = Pack(bytes, Packing::Fast).Bytes;

  auto reduce = [](const std::string& from) {
    ImagePage page{kWidth, kHeight, {reinterpret_cast<const std::uint8_t*>(from.data()), from.size()}, {}, {}};
    PictureDetail::Reduce(page);
    return page;
  };
  auto whole = reduce(bytes), small = reduce(packed);
  CHECK(std::ranges::equal(small.Pixels, whole.Pixels));
  CHECK(small.Width == whole.Width);

  ImageData image{{small}, {}};
  PackWhileWaiting(image);
  CHECK(image.Pages[0].Pixels.size() < whole.Pixels.size() / 2);
  std::vector<std::uint8_t> out;
  ReadWaiting(image.Pages[0], [&](int first, int, std::span<const std::uint8_t> rows) {
    // A row has 1,604 bytes, so 81 rows fit in a strip and the 300 come as 81, 81, 81 and 57. Each
    // strip has to begin where the one before ended.
    CHECK(out.size() == std::size_t(first) * std::size_t(small.Width / 2) * 4);
    out.insert(out.end(), rows.begin(), rows.end());
  });
  CHECK(std::ranges::equal(out, whole.Pixels));
  // The setting outlives the test, and later ones would get half-size pictures.
  PictureDetail::ChooseFor(1080);
}
