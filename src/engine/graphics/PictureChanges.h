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
  Area With(const Area& other) const;    ///< the smallest that covers both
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
  bool IsNew = false;  ///< the picture before had none like it
};

/// Where a picture differs from the one before. The strokes that both have are known by their looks, and take over
/// their places; `measure` finds the places of the others.
std::vector<Area> FindChanges(const std::vector<Stroke>& before, std::vector<Stroke>& now,
                              const std::function<Area(const Stroke&)>& measure);

/// A place that is painted anew.
struct Repaint {
  enum class Ground : std::uint8_t {
    None,
    Painted,  ///< with the first strokes, and then put into the backdrop
    Kept,     ///< taken from the backdrop
  };
  Area Place;
  Ground Below = Ground::None;
  size_t First = 0;  ///< of the strokes above the ground
};

/// Most of a picture stands still below the little that moves. A second picture keeps that ground, so that it needn't
/// be painted at each step of what lies above it: square by square, since something low may move elsewhere.
class Backdrop {
 public:
  std::vector<Repaint> Plan(const std::vector<Stroke>& strokes, const std::vector<Area>& changed, ivec2 size);
  void Forget() { _squares.clear(); }

 private:
  struct Square {
    int Strokes = 0;  // that its ground consists of
    std::uint64_t Look = 0;
    bool IsKept = false;
    int Uses = 0, Lowest = 0;  // of late: the strokes below the lowest that moved
  };
  std::vector<Square> _squares;
};

}  // namespace Engine
