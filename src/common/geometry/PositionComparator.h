#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace Common {

/// Orders things by where they stand: from one corner of the field towards the opposite one.
class PositionComparator {
 public:
  enum class Comparison { TheBiggest, TheSmallest };
  PositionComparator(glm::vec2 scale, Comparison xComp, Comparison yComp)
      : _scale(scale), _xComp(xComp), _yComp(yComp) {}

  /// -1, 0 or 1.
  int Sort(glm::vec3 x, glm::vec3 y) const;
  bool operator()(glm::vec3 x, glm::vec3 y) const { return Sort(x, y) < 0; }

 private:
  glm::vec2 _scale;  ///< how much each direction counts
  Comparison _xComp, _yComp;
};

}  // namespace Common
