#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// The bytes of a frame (RFC 6455, section 5).

namespace Corvane::WebSockets {

enum class Opcode : std::uint8_t { Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 };

inline constexpr size_t kLongestControlPayload = 125;

struct FrameHeader {
  static constexpr size_t kShortest = 2, kLongest = 14;
  /// The size of the header that begins with these two bytes.
  static size_t SizeOf(std::string_view start);
  static FrameHeader Parse(std::string_view bytes);

  WebSockets::Opcode Opcode = Opcode::Text;
  bool IsFinal = true;
  bool IsCompressed = false;
  bool IsMasked = false;
  std::uint64_t Length = 0;
  std::array<char, 4> Mask = {};
  /// False for a received frame with an unknown opcode, a reserved bit or a length that isn't in its shortest form, and
  /// for a control frame that is long, compressed or in parts.
  bool IsWellFormed = true;

  bool IsControl() const { return Opcode >= Opcode::Close; }
  /// Masks or unmasks bytes that stand at this offset of the payload.
  void ApplyMask(std::span<char> bytes, std::uint64_t offset) const;
};

/// The header, with the payload's length and a new random mask where it is masked, and the payload.
std::string EncodeFrame(FrameHeader header, std::string_view payload);

void AppendBigEndian(std::string& bytes, std::uint64_t number, int size);
std::uint64_t ReadBigEndian(std::string_view bytes);
/// Takes them from the system's cryptographic source.
void FillWithRandom(std::span<char> bytes);

/// Checks a text that comes in pieces.
class Utf8Check {
 public:
  static bool IsValid(std::string_view text) { return Utf8Check().Accepts(text, true); }
  bool Accepts(std::string_view piece, bool isLast);

 private:
  int _missing = 0;                               // bytes of the present character
  unsigned char _lowest = 0x80, _highest = 0xBF;  // of the next of those
};

}  // namespace Corvane::WebSockets
