#pragma once
#include <cstdint>
#include <functional>
#include <glm/vec2.hpp>
#include <vector>

namespace Engine {
using glm::ivec2;

struct Area {
  ivec2 From{0}, To{0};
  bool operator==(const Area&) const = default;
  bool IsEmpty() const { return From.x >= To.x || From.y >= To.y; }
  Area Within(const Area& other) const;  ///< what both cover
  bool Meets(const Area& other) const {
    return From.x < other.To.x && other.From.x < To.x && From.y < other.To.y && other.From.y < To.y;
  }
};

/// A quad of a picture.
struct Stroke {
  std::uint64_t Look;  ///< stands for all that decides what it paints, and where
  std::uint32_t Quad;  ///< in the stream
  int Call;            ///< that paints it
  Area Place{};        ///< no other pixels are touched
};

/// Where a picture differs from the one before: only there it has to be painted. The strokes that both have are known
/// by their looks, and take over their places; `measure` finds the places of the others.
std::vector<Area> FindChanges(const std::vector<Stroke>& before, std::vector<Stroke>& now, ivec2 size,
                              const std::function<Area(const Stroke&)>& measure);

}  // namespace Engine
