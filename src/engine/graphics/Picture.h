#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

namespace Engine {

/// Pixels in memory: RGBA, 8 bits each, rows from the top.
struct Picture {
  int Width = 0, Height = 0;
  std::vector<std::uint8_t> Pixels;

  void SavePng(const std::filesystem::path& file) const;
  static Picture LoadPng(const std::filesystem::path& file);  ///< throws when it can't be read
};

Picture TurnUpsideDown(Picture picture);
/// The share of pixels that differ by more than the tolerance in any channel; 1 when the sizes differ.
double Difference(const Picture& a, const Picture& b, int tolerance = 12);

}  // namespace Engine
