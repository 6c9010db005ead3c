/*
 * Turns bytes into Base64 and back by way of a 24-bit block, which is three bytes or four digits.
 * The decoder finds digit values in a table built once from the same alphabet.
 */
#include "base/Base64.h"

#include <cstdint>

static constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string EncodeBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (; !bytes.empty(); bytes.remove_prefix(std::min<size_t>(3, bytes.size()))) {
    std::uint32_t block = 0;
    for (size_t i = 0; i < 3; ++i) block = block << 8 | (i < bytes.size() ? std::uint8_t(bytes[i]) : 0);
    // A last group of n bytes gives n + 1 digits, then padding: "M" (77) becomes digits 19 and 16,
    // so "TQ==".
    for (size_t i = 0; i < 4; ++i) text += i <= bytes.size() ? kAlphabet[block >> (18 - 6 * i) & 63] : '=';
  }
  return text;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
  static const auto values = [] {
    std::array<std::int8_t, 256> table;
    table.fill(-1);
    for (size_t i = 0; i < kAlphabet.size(); ++i) table[std::uint8_t(kAlphabet[i])] = std::int8_t(i);
    return table;
  }();
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  std::uint32_t block = 0;
  size_t digits = 0, padding = 0;
  for (char c : text) {
    if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
    if (c == '=') {
      ++padding;
      continue;
    }
    int value = values[std::uint8_t(c)];
    // Padding ends the data, so a digit after it is refused.
    if (value < 0 || padding) return std::nullopt;
    block = block << 6 | std::uint32_t(value);
    if (++digits % 4 == 0) {
      for (int shift : {16, 8, 0}) bytes += char(block >> shift);
      block = 0;
    }
  }
  // A single left-over digit would need three paddings, so the first test refuses it too.
  if (padding > 2 || (digits + padding) % 4 != 0) return std::nullopt;
  if (digits % 4 == 3) bytes += {char(block >> 10), char(block >> 2)};
  // Two digits hold 12 bits, the lower 4 of them filler: 19 and 16 make 1232, and 1232 >> 4 is 77.
  if (digits % 4 == 2) bytes += char(block >> 4);
  return bytes;
}
