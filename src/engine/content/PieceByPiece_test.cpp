/*
 * Unpacks over two million bytes, far more than the window holds, so that it has to slide many
 * times.
 */
#include "engine/content/PieceByPiece.h"

#include <doctest/doctest.h>

#include "engine/content/BundleFormat.h"

using namespace Engine;

static std::span<const std::uint8_t> BytesOf(const std::string& text) {
  return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

TEST_CASE("a packed block comes out in pieces as it went in, and damage is noticed") {
  std::string whole;
  for (int i = 0; i < 60'000; ++i)
    whole += i % 7 ? std::to_string(i % 331 * i % 1009) : std::string(std::size_t(i % 600), 'a');
  auto packed = Pack(whole, Packing::Fast);
  REQUIRE(packed.How == Packing::Fast);

  PieceByPiece pieces(BytesOf(packed.Bytes), 50'000);
  std::string out;
  // Sizes go 1, 3, 9 up to 19,683, then 59,049 wraps to 9,049. No power of three is a multiple of
  // 50,000, so none is 0.
  for (std::size_t size = 1; out.size() < whole.size(); size = size * 3 % 50'000) {
    auto piece = pieces.Next(std::min(size, whole.size() - out.size()));
    out.append(piece.begin(), piece.end());
  }
  CHECK(out == whole);
  CHECK(pieces.IsAtEnd());
  CHECK_THROWS_AS(pieces.Next(1), ContentError);

  // A literal that is missing, a match 9 bytes back where only one stands, and a distance of 0.
  for (const auto& damaged : {std::string("\x10"), std::string("\x10 \x09\0", 4), std::string("\x10 \0\0", 4)}) {
    CHECK_THROWS_AS(PieceByPiece(BytesOf(damaged), 100).Next(100), ContentError);
  }
}
