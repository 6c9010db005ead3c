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
/// The share of pixels unlike the other's there and next to it, by more than the tolerance in any channel; 1 when the
/// sizes differ. Edges may move by a fraction of a pixel when a sprite has a new place in its atlas.
double Difference(const Picture& a, const Picture& b, int tolerance = 24);

}  // namespace Engine
