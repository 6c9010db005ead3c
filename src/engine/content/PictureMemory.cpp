/*
 * Hands out uninitialized heap memory for blocks below 2 MiB and maps larger ones straight from
 * the system, each freed with its last owner.
 */
#include "engine/content/PictureMemory.h"

#include <sys/mman.h>

#include <new>

namespace Engine {

Ref<std::uint8_t[]> PictureMemory(std::size_t size) {
  constexpr std::size_t kLargePage = 2 << 20;
  if (size < kLargePage) return std::make_shared_for_overwrite<std::uint8_t[]>(size);
  void* pages = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (pages == MAP_FAILED) throw std::bad_alloc();
  madvise(pages, size, MADV_HUGEPAGE);
  // Unmapping needs the size again, so the deleter keeps it.
  return {static_cast<std::uint8_t*>(pages), [size](std::uint8_t* unused) { munmap(unused, size); }};
}

}  // namespace Engine
