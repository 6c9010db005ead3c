#pragma once
#include <cstdint>
#include <memory>
#include <span>

namespace Engine {

/// Unpacks an LZ4 block piece by piece in a small window, for what is looked at only once. The pixels of a large
/// picture would take sixteen times as much memory as the half-size picture that is made of them.
class PieceByPiece {
 public:
  /// `largest`: what Next will be asked for at most. The packed bytes have to stay.
  PieceByPiece(std::span<const std::uint8_t> packed, std::size_t largest);
  /// The next so many bytes, until the next call. Throws ContentError when there are fewer, or they are damaged.
  std::span<const std::uint8_t> Next(std::size_t size);
  bool IsAtEnd() const { return _packed.empty() && _literals == 0 && _match == 0; }

 private:
  std::span<const std::uint8_t> Take(std::size_t size);
  std::size_t LengthFrom(std::size_t length);
  void ReadLengths();
  void Repeat(std::size_t size);

  std::span<const std::uint8_t> _packed;  // what is left of it
  std::size_t _capacity;
  std::unique_ptr<std::uint8_t[]> _window;
  std::size_t _filled = 0;
  // The block is a row of literal bytes, then a match: bytes that stood `_distance` before. And so on.
  std::size_t _literals = 0, _match = 0, _distance = 0;
  unsigned _lengths = 0;  // of both, short
  bool _matchIsNext = false;
};

}  // namespace Engine
