/*
 * Checks the weighted picks against a scripted random source that hands out fixed numbers and
 * keeps the last upper bound, so the expected results can be worked out by hand.
 */
#include "common/random/WeightedPick.h"

#include <doctest/doctest.h>

#include "base/Errors.h"
#include "base/Object.h"

using namespace Common;

namespace {
/// Gives the numbers it is told to, and remembers the last range.
struct Loaded : IRandom {
  explicit Loaded(std::vector<int> numbers) : Numbers(std::move(numbers)) {}
  std::int32_t Next() override { return 0; }
  std::int32_t Next(std::int32_t, std::int32_t maximum) override {
    Maximum = maximum;
    // at() throws once the numbers run out, so a case with too few of them also proves that no
    // further draw was made.
    return Numbers.at(At++);
  }
  double NextDouble() override { return 0.25; }
  std::vector<int> Numbers;
  size_t At = 0;
  int Maximum = 0;
};
struct Reward {
  int Weight;
  const char* Name;
};
}  // namespace

TEST_CASE("an index comes as its weight says") {
  int weights[] = {2, 0, 3};
  Loaded all({0, 1, 2, 4});
  // The weights add up to 5: the numbers 0 and 1 fall to index 0, 2 and 4 to index 2, and the zero
  // weight at index 1 gets none.
  for (int expected : {0, 0, 2, 2}) CHECK(GetRandomPositiveIndex(all, weights) == expected);
  CHECK(all.Maximum == 5);
  Loaded none({});
  CHECK(GetRandomPositiveIndex(none, std::vector{0, 0}) == -1);

  Loaded once({4, 1});
  CHECK(GetRandomPositiveIndexNoReplacement(once, weights) == 2);
  CHECK(GetRandomPositiveIndexNoReplacement(once, weights) == 0);
  CHECK(GetRandomPositiveIndexNoReplacement(once, weights) == -1);
}

TEST_CASE("elements are drawn from the lightest on, again and again") {
  std::vector<Ref<Reward>> rewards;
  for (auto reward : {Reward{10, "gold"}, Reward{0, "dust"}, Reward{3, "corn"}}) {
    rewards.push_back(std::make_shared<Reward>(reward));
  }
  Loaded random({0, 1, 3, 4, 13, 13});
  std::string drawn;
  // The running sums are 0 for dust, 3 for corn and 13 for gold, and a number goes to the first
  // sum that reaches it: 0 to dust, 1 and 3 to corn, 4 and 13 to gold.
  for (auto& reward : GetRandomElements(rewards, 6, random)) drawn += std::string(reward->Name) + " ";
  CHECK(drawn == "dust corn corn gold gold gold ");
  CHECK(random.Maximum == 14);
  CHECK(GetRandomElements(std::vector<Reward>(), 0, random).empty());
  CHECK_THROWS_AS(GetRandomElements(std::vector<Reward>(), 1, random), InvalidOperation);
}
