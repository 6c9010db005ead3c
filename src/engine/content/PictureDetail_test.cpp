#include "engine/content/PictureDetail.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("a small display gets pictures of half the size, whose sprites keep their places") {
  // Two sprites side by side: grey of 8 and 16, and a lower row of white.
  std::vector<std::uint32_t> pixels{0x08080808, 0x10101010, 0x20202020,  //
                                    0x08080808, 0x10101010, 0x20202020,  //
                                    0xffffffff, 0xffffffff, 0xffffffff};
  std::span bytes(reinterpret_cast<const std::uint8_t*>(pixels.data()), pixels.size() * 4);
  struct Case {
    int Rows;
    std::vector<std::uint32_t> Kept;
    int Width, Reduction;
  };
  for (auto& [rows, kept, width, reduction] :
       {Case{720, {0x0c0c0c0c, 0x20202020, 0xffffffff, 0xffffffff}, 4, 2}, Case{1080, pixels, 3, 1}}) {
    PictureDetail::ChooseFor(rows);
    ImagePage page{3, 3, bytes, nullptr, nullptr};
    PictureDetail::Reduce(page);
    auto* from = reinterpret_cast<const std::uint32_t*>(page.Pixels.data());
    CHECK(std::vector(from, from + page.Pixels.size() / 4) == kept);
    CHECK(page.Width == width);  // a place in pixels divided by this still finds the same pixel
    CHECK(page.Height == width);
    CHECK(PictureDetail::ReductionOf(page) == reduction);
  }
}
