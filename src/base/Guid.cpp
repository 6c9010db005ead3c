/*
 * Draws sixteen random bytes from the kernel and prints them as lowercase hex in groups of
 * 8-4-4-4-12.
 */
#include "base/Guid.h"

#include <sys/random.h>

#include "base/Errors.h"

std::string NewGuid() {
  unsigned char bytes[16];
  if (getrandom(bytes, sizeof bytes, 0) != sizeof bytes) throw Error("The system gives no random numbers.");
  bytes[6] = 0x40 | (bytes[6] & 0x0F);  // version 4, random
  // Six random bits stay, so the seventeenth digit is 8, 9, a or b.
  bytes[8] = 0x80 | (bytes[8] & 0x3F);
  std::string text;
  for (int i = 0; i < 16; ++i) {
    if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
    text += "0123456789abcdef"[bytes[i] >> 4];
    text += "0123456789abcdef"[bytes[i] & 15];
  }
  return text;
}
