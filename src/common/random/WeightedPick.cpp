/*
 * Draws places by weight, either one at a time from whole numbers or several from running sums in
 * single precision, where a place can come more than once.
 */
#include "common/random/WeightedPick.h"

#include <numeric>

#include "base/Errors.h"

namespace Common {

int GetRandomPositiveIndex(IRandom& random, std::span<const int> distribution) {
  int sum = std::reduce(distribution.begin(), distribution.end());
  if (sum <= 0) return -1;
  // With weights 2, 0 and 3 the draw is 0 to 4: 0 and 1 give index 0, the others index 2.
  int rest = random.Next(0, sum);
  for (size_t i = 0; i < distribution.size(); ++i) {
    if (distribution[i] == 0) continue;
    if (rest < distribution[i]) return int(i);
    rest -= distribution[i];
  }
  return -1;
}

int GetRandomPositiveIndexNoReplacement(IRandom& random, std::span<int> distribution) {
  int index = GetRandomPositiveIndex(random, distribution);
  if (index >= 0) distribution[size_t(index)] = 0;
  return index;
}

std::vector<size_t> GetRandomElements(std::span<const int> weights, int numberOfElements, IRandom& random) {
  std::vector<size_t> drawn;
  if (numberOfElements <= 0) return drawn;
  if (weights.empty()) throw InvalidOperation("Sequence contains no elements");
  std::vector<size_t> places(weights.size());
  std::iota(places.begin(), places.end(), 0);
  std::ranges::sort(places, {}, [&](size_t place) { return std::pair(weights[place], place); });
  int sum = std::reduce(weights.begin(), weights.end());
  for (int i = 0; i < numberOfElements; ++i) {
    // Weights 1 and 3 give five numbers, 0 to 4: 0 and 1 fall to the lighter, so it comes in 2 of
    // 5 draws, not 1 of 4.
    auto reached = float(random.Next(0, sum + 1));
    float running = 0;
    auto found = std::ranges::find_if(places, [&](size_t place) {
      running += float(weights[place]);
      return reached <= running;
    });
    // Rounding of large sums can leave the running sum below the number drawn; then the heaviest
    // is taken.
    drawn.push_back(found == places.end() ? places.back() : *found);
  }
  return drawn;
}

}  // namespace Common
