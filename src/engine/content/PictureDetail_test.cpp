#include "engine/content/PictureDetail.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("a small display gets pictures of half the size, whose sprites keep their places") {
  std::vector<std::uint32_t> pixels{0x08080808, 0x10101010, 0x20202020,  //
                                    0x08080808, 0x10101010, 0x20202020,  //
                                    0xffffffff, 0xffffffff, 0xffffffff};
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
