#include "engine/content/PieceByPiece.h"

#include <cstring>

#include "engine/content/AssetData.h"

namespace Engine {

static constexpr std::size_t kFarthest = 1 << 16;  // no match lies further back

PieceByPiece::PieceByPiece(std::span<const std::uint8_t> packed, std::size_t largest)
    : _packed(packed),
      _capacity(4 * kFarthest + largest),
      _window(std::make_unique_for_overwrite<std::uint8_t[]>(_capacity)) {}

std::span<const std::uint8_t> PieceByPiece::Take(std::size_t size) {
  if (size > _packed.size()) throw ContentError("The data is damaged.");
  auto taken = _packed.first(size);
  _packed = _packed.subspan(size);
  return taken;
}

/// Four bits hold a length below 15. Others go on in the next bytes, up to the first that isn't full.
std::size_t PieceByPiece::LengthFrom(std::size_t length) {
  if (length < 15) return length;
  for (std::uint8_t more = 255; more == 255; length += more) more = Take(1)[0];
  return length;
}

void PieceByPiece::ReadLengths() {
  if (_matchIsNext) {
    auto distance = Take(2);
    _distance = distance[0] | std::size_t(distance[1]) << 8;
    if (_distance == 0 || _distance > _filled) throw ContentError("The data is damaged.");
    constexpr std::size_t kShortestMatch = 4;
    _match = LengthFrom(_lengths & 15) + kShortestMatch;
  } else {
    _lengths = Take(1)[0];
    _literals = LengthFrom(_lengths >> 4);
  }
  _matchIsNext = !_matchIsNext;
}

/// A match may reach into what it writes: then its beginning repeats, and each round copies twice as much.
void PieceByPiece::Repeat(std::size_t size) {
  auto* to = _window.get() + _filled;
  const auto* from = to - _distance;
  for (std::size_t left = size; left > 0;) {
    auto count = std::min(left, std::size_t(to - from));
    std::memcpy(to, from, count);
    to += count;
    left -= count;
  }
}

std::span<const std::uint8_t> PieceByPiece::Next(std::size_t size) {
  if (_filled + size > _capacity) {  // only what matches can reach is still needed
    std::memmove(_window.get(), _window.get() + _filled - kFarthest, kFarthest);
    _filled = kFarthest;
  }
  auto* piece = _window.get() + _filled;
  for (std::size_t left = size; left > 0;) {
    std::size_t count = 0;
    if (_literals > 0) {
      count = std::min(left, _literals);
      std::memcpy(_window.get() + _filled, Take(count).data(), count);
      _literals -= count;
    } else if (_match > 0) {
      count = std::min(left, _match);
      Repeat(count);
      _match -= count;
    } else {
      ReadLengths();
    }
    _filled += count;
    left -= count;
  }
  return {piece, size};
}

}  // namespace Engine
