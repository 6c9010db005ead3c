#include "common/geometry/PositionComparator.h"

#include <doctest/doctest.h>

TEST_CASE("things are ordered from one corner to the opposite one") {
  using Comparator = Common::PositionComparator;
  constexpr auto kBig = Comparator::Comparison::TheBiggest, kSmall = Comparator::Comparison::TheSmallest;
  // x counts twice. By the sums 2x + y: corn 5, wheat 6. By the differences y - 2x: corn -3, wheat 2.
  glm::vec3 corn(2, 1, 9), wheat(1, 4, 0);
  struct {
    Comparator::Comparison X, Y;
    int Order;
  } cases[] = {{kBig, kBig, -1}, {kBig, kSmall, 1}, {kSmall, kBig, -1}, {kSmall, kSmall, 1}};
  for (auto& c : cases) {
    Comparator comparator({2, 1}, c.X, c.Y);
    CHECK(comparator.Sort(corn, wheat) == c.Order);
    CHECK(comparator.Sort(wheat, corn) == -c.Order);
    CHECK(comparator.Sort(corn, corn + glm::vec3(0, 0, 1)) == 0);
  }
}
