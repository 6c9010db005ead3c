/*
 * Multiplies the resident pages, the second number in Linux's statm, by the page size; an
 * unreadable file leaves 0.
 */
#include "engine/device/Memory.h"

#include <unistd.h>

#include <fstream>

std::int64_t Engine::UsedMemoryBytes() {
  std::int64_t allPages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> allPages >> residentPages;
  return residentPages * sysconf(_SC_PAGESIZE);
}
