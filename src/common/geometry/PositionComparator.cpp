/*
 * Turns each place into one number, a weighted sum when both comparisons agree and otherwise a
 * difference, and compares these. z plays no part.
 */
#include "common/geometry/PositionComparator.h"

int Common::PositionComparator::Sort(glm::vec3 x, glm::vec3 y) const {
  bool isSum = _xComp == _yComp;
  auto key = [&](glm::vec3 at) {
    return isSum ? _scale.x * at.x + _scale.y * at.y : _scale.y * at.y - _scale.x * at.x;
  };
  float first = key(x), second = key(y);
  // Swapping the keys reverses the order; equal keys still give 0.
  if (_yComp == Comparison::TheSmallest) std::swap(first, second);
  return first > second ? 1 : first < second ? -1 : 0;
}
