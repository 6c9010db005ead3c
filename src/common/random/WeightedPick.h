#pragma once
#include <span>
#include <vector>

#include "base/Random.h"

namespace Common {

/// An index, as likely as its weight; -1, without a draw, when all weights are 0.
int GetRandomPositiveIndex(IRandom& random, std::span<const int> distribution);
/// The same; the index that comes is then given the weight 0.
int GetRandomPositiveIndexNoReplacement(IRandom& random, std::span<int> distribution);

inline double NextDouble(IRandom& random, double minValue, double maxValue) {
  return minValue + (maxValue - minValue) * random.NextDouble();
}
inline float NextFloat(IRandom& random, float minValue, float maxValue) {
  return (maxValue - minValue) * float(random.NextDouble()) + minValue;
}
inline bool NextBool(IRandom& random) { return random.Next(0, 2) == 0; }

/// Places of the elements that are drawn, each by itself, from these weights. The lightest, first of equals, is a
/// little more likely than its weight says: a weight of 0 can still come.
std::vector<size_t> GetRandomElements(std::span<const int> weights, int numberOfElements, IRandom& random);

/// The same for elements that have a Weight, or for references to such.
template <class T>
std::vector<T> GetRandomElements(const std::vector<T>& elements, int numberOfElements, IRandom& random) {
  std::vector<int> weights;
  for (auto& element : elements) {
    if constexpr (requires { element->Weight; }) {
      weights.push_back(element->Weight);
    } else {
      weights.push_back(element.Weight);
    }
  }
  std::vector<T> drawn;
  for (size_t place : GetRandomElements(std::span<const int>(weights), numberOfElements, random)) {
    drawn.push_back(elements[place]);
  }
  return drawn;
}

}  // namespace Common
