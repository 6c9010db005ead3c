/*
 * Decodes UTF-8 one character at a time and encodes it again. TakeCodePoint alone judges the
 * bytes; RepairUtf8 and Utf16Length loop over it until the view is empty, so both agree on what
 * counts as broken.
 */
#include "base/Utf8.h"

// The text must not be empty, as its front is read at once. Each call consumes at least one byte,
// which is what ends the callers' loops. A following byte that doesn't fit stays in the text and
// is read next as a start of its own.
char32_t TakeCodePoint(std::string_view& text) {
  auto first = static_cast<unsigned char>(text.front());
  text.remove_prefix(1);
  if (first < 0x80) return first;
  int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC2 || first > 0xF4) return kReplacementCharacter;
  // The mask keeps the payload of the first byte: 0x1F with one more byte, 0x0F with two, 0x07
  // with three.
  char32_t character = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    if (text.empty() || (text.front() & 0xC0) != 0x80) return kReplacementCharacter;
    // For ED A0 this gives 0xD << 6 | 0x20 = 0x360, where the surrogates begin, so A0 is refused
    // before it is consumed.
    char32_t next = character << 6 | (text.front() & 0x3F);
    // Longer than needed, half of a pair, beyond the last character: the second byte tells.
    if (i == 0 && ((first == 0xE0 && next < 0x20) || (first == 0xED && next >= 0x360) ||
                   (first == 0xF0 && next < 0x10) || (first == 0xF4 && next >= 0x110))) {
      return kReplacementCharacter;
    }
    character = next;
    text.remove_prefix(1);
  }
  return character;
}

void AppendCodePoint(std::string& text, char32_t character) {
  auto rest = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    text += static_cast<char>(character);
  } else if (character < 0x800) {
    text += static_cast<char>(0xC0 | character >> 6);
    rest(0);
  } else if (character < 0x10000) {
    text += static_cast<char>(0xE0 | character >> 12);
    rest(6);
    rest(0);
  } else {
    text += static_cast<char>(0xF0 | character >> 18);
    rest(12);
    rest(6);
    rest(0);
  }
}

std::string RepairUtf8(std::string_view text) {
  std::string repaired;
  repaired.reserve(text.size());
  while (!text.empty()) AppendCodePoint(repaired, TakeCodePoint(text));
  return repaired;
}

size_t Utf16Length(std::string_view text) {
  size_t length = 0;
  while (!text.empty()) length += TakeCodePoint(text) < 0x10000 ? 1 : 2;
  return length;
}

bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n\v\f") == text.npos; }
