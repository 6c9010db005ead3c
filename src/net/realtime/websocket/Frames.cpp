/*
 * Turns frame headers into bytes and back, masks payloads, supplies random bytes and checks UTF-8
 * in pieces. A reader asks SizeOf with the first two bytes, collects that many, and gives them to
 * Parse, which reports broken rules through IsWellFormed and doesn't throw for them. EncodeFrame
 * goes the other way, and both share the length helpers, so they agree on the shortest form.
 */
#include "net/realtime/websocket/Frames.h"

#include <openssl/rand.h>

#include "base/Errors.h"

namespace Corvane::WebSockets {

// The bits of the first byte, and those of the second.
constexpr unsigned kFinalBit = 0x80, kCompressedBit = 0x40, kReservedBits = 0x30, kOpcodeBits = 0x0F;
constexpr unsigned kMaskBit = 0x80, kLengthBits = 0x7F, kTwoByteLength = 126, kEightByteLength = 127;

static size_t LengthSizeOf(unsigned mark) { return mark == kEightByteLength ? 8 : mark == kTwoByteLength ? 2 : 0; }

// 125 stands for itself, 126 to 65,535 give the mark 126, and larger lengths 127.
static unsigned LengthMarkOf(std::uint64_t length) {
  return length < kTwoByteLength ? unsigned(length) : length <= 0xFFFF ? kTwoByteLength : kEightByteLength;
}

// Needs both bytes. For 82 FE it adds 2, 2 for the length and 4 for the mask, which makes 8.
size_t FrameHeader::SizeOf(std::string_view start) {
  unsigned second = static_cast<unsigned char>(start[1]);
  return kShortest + LengthSizeOf(second & kLengthBits) + (second & kMaskBit ? sizeof Mask : 0);
}

FrameHeader FrameHeader::Parse(std::string_view bytes) {
  unsigned first = static_cast<unsigned char>(bytes[0]), second = static_cast<unsigned char>(bytes[1]);
  unsigned mark = second & kLengthBits;
  FrameHeader header{.Opcode = WebSockets::Opcode(first & kOpcodeBits),
                     .IsFinal = bool(first & kFinalBit),
                     .IsCompressed = bool(first & kCompressedBit),
                     .IsMasked = bool(second & kMaskBit)};
  size_t lengthSize = LengthSizeOf(mark);
  header.Length = lengthSize ? ReadBigEndian(bytes.substr(kShortest, lengthSize)) : mark;
  // Copied even from an unmasked frame, where it may pick up payload bytes or nothing; ApplyMask
  // looks at IsMasked first. The bytes must hold the whole header, or the copy would start beyond
  // their end.
  bytes.copy(header.Mask.data(), header.Mask.size(), kShortest + lengthSize);

  // Refuses the unassigned opcodes, 3 to 7 and 11 to 15.
  bool fitsOpcode = header.IsControl() ? header.Opcode <= Opcode::Pong && header.IsFinal && !header.IsCompressed &&
                                             header.Length <= kLongestControlPayload
                                       : header.Opcode <= Opcode::Binary;
  // Working out the mark anew finds a length in too long a form: 7E 00 01 gives the length 1,
  // whose mark is 1 and not 126. The top bit of an eight-byte length must be clear.
  header.IsWellFormed =
      fitsOpcode && !(first & kReservedBits) && LengthMarkOf(header.Length) == mark && !(header.Length >> 63);
  return header;
}

void FrameHeader::ApplyMask(std::span<char> bytes, std::uint64_t offset) const {
  if (!IsMasked) return;
  // A local copy, since a write through a char reference could change the member as far as the
  // compiler can tell.
  const auto mask = Mask;
  // The offset counts from the start of the payload, so it can be unmasked in pieces: a piece at
  // offset 5 begins with mask byte 1.
  for (char& byte : bytes) byte ^= mask[offset++ % mask.size()];
}

std::string EncodeFrame(FrameHeader header, std::string_view payload) {
  std::string frame;
  frame.reserve(FrameHeader::kLongest + payload.size());
  unsigned mark = LengthMarkOf(payload.size());
  frame +=
      char(unsigned(header.Opcode) | (header.IsFinal ? kFinalBit : 0) | (header.IsCompressed ? kCompressedBit : 0));
  frame += char(mark | (header.IsMasked ? kMaskBit : 0));
  AppendBigEndian(frame, payload.size(), int(LengthSizeOf(mark)));
  if (header.IsMasked) {
    FillWithRandom(header.Mask);
    frame.append(header.Mask.data(), header.Mask.size());
  }
  frame += payload;
  // Works on the copy in the frame, so the caller's payload stays as it was.
  header.ApplyMask(std::span(frame).last(payload.size()), 0);
  return frame;
}

void AppendBigEndian(std::string& bytes, std::uint64_t number, int size) {
  while (size--) bytes += char(number >> (8 * size));
}

std::uint64_t ReadBigEndian(std::string_view bytes) {
  std::uint64_t number = 0;
  for (unsigned char byte : bytes) number = number << 8 | byte;
  return number;
}

void FillWithRandom(std::span<char> bytes) {
  // Drawn in one go: a call of the source costs more than all the rest of a short frame.
  thread_local std::array<unsigned char, 1024> stock;
  thread_local size_t left = 0;
  for (char& byte : bytes) {
    // After a failure left is still 0, so the next call tries the source again and no stale byte
    // is given out.
    if (!left && RAND_bytes(stock.data(), int(stock.size())) != 1) throw Error("The system gives no random bytes.");
    if (!left) left = stock.size();
    byte = char(stock[--left]);
  }
}

bool Utf8Check::Accepts(std::string_view piece, bool isLast) {
  for (unsigned char byte : piece) {
    if (_missing) {
      // Only the byte after the lead has a narrowed range. ED sets the upper limit to 9F, so ED
      // A0, the start of a surrogate, fails here.
      if (byte < _lowest || byte > _highest) return false;
      --_missing;
      _lowest = 0x80;
      _highest = 0xBF;
    } else if (byte >= 0x80) {
      // 80 to BF can't begin a character, C0 and C1 would only begin overlong ones, and leads
      // above F4 lie beyond the last character.
      if (byte < 0xC2 || byte > 0xF4) return false;
      _missing = byte < 0xE0 ? 1 : byte < 0xF0 ? 2 : 3;
      // No longer form than needed, no surrogate, nothing beyond U+10FFFF.
      _lowest = byte == 0xE0 ? 0xA0 : byte == 0xF0 ? 0x90 : 0x80;
      _highest = byte == 0xED ? 0x9F : byte == 0xF4 ? 0x8F : 0xBF;
    }
  }
  // A character may stay open between pieces, but not at the end of the text.
  return !isLast || !_missing;
}

}  // namespace Corvane::WebSockets
