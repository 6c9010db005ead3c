/*
 * Checks which entries a joined table gives and in what order. Each step carries one letter, so
 * the string from LettersOf shows both at once. StartSteps has rows and is ordered by them; Popups
 * has none and is ordered by rank.
 */
#include "base/JoinTable.h"

#include <doctest/doctest.h>

#include "base/Errors.h"

namespace {
struct IStep {
  virtual ~IStep() = default;
  virtual char Letter() const = 0;
};
template <char Which>
struct Step : Object, IStep {
  char Letter() const override { return Which; }
};
struct StartRow {
  std::string_view Name;
  bool IsAwaited = false;
};
struct StartSteps {
  using Entry = IStep;
  static constexpr StartRow Rows[] = {{"Login", true}, {"Store"}, {"Sync"}, {"Offers", true}};
};
struct Popups {
  using Entry = IStep;
};

template <class Table>
std::string LettersOf(Container& container) {
  std::string letters;
  for (auto& step : container.Supply<Joined<Table>>().CreateAll()) letters += step->Letter();
  return letters;
}
}  // namespace

TEST_CASE("a table gives its bound rows in its own order, with their columns") {
  auto container = std::make_shared<Container>();
  container->Bind<Step<'o'>>().Transient().Joins<StartSteps>("Offers");
  // One single stands in two rows. Login is row 0, Sync 2 and Offers 3, hence "llo"; Store stays
  // unbound and leaves no gap.
  container->Bind<Step<'l'>>().Single().Joins<StartSteps>("Sync").Joins<StartSteps>("Login");
  CHECK(LettersOf<StartSteps>(*container) == "llo");

  auto steps = container->Supply<Joined<StartSteps>>();
  CHECK(steps[1].Name() == "Sync");
  CHECK(!steps[1].Row().IsAwaited);
  CHECK(steps[2].Row().IsAwaited);
  CHECK(!steps.Find("Store"));
  CHECK(steps.Find("Login")->Create() == steps.Find("Sync")->Create());
  CHECK(steps.Find("Offers")->Create() != steps.Find("Offers")->Create());
}

TEST_CASE("a row has one entry: a real one beats a fallback, two real ones are an error") {
  auto container = std::make_shared<Container>();
  container->Bind<Step<'a'>>().Single().Joins<StartSteps>("Store");
  // The fallback gives way in Store, where 'a' is real, but still fills Sync.
  container->Bind<Step<'f'>>().Single().Joins<StartSteps>("Store").Joins<StartSteps>("Sync").Fallback();
  CHECK(LettersOf<StartSteps>(*container) == "af");
  CHECK(container->WiringFaults().empty());

  container->Bind<Step<'b'>>().Single().Joins<StartSteps>("Store");
  // Binding a second real entry passes; the error comes only when the table is asked for.
  CHECK_THROWS_WITH_AS(LettersOf<StartSteps>(*container), doctest::Contains("row 'Store'"), InvalidOperation);
  CHECK(container->WiringFaults().size() == 1);
}

TEST_CASE("a list is ordered by rank, then by binding, and a sub-container adds to its parent's") {
  auto container = std::make_shared<Container>();
  container->Bind<Step<'d'>>().Single().Joins<Popups>(20);
  container->Bind<Step<'a'>>().Single().Joins<Popups>();
  container->Bind<Step<'b'>>().Single().Joins<Popups>();
  auto sub = std::make_shared<Container>(container);
  sub->Bind<Step<'c'>>().Single().Joins<Popups>(10);
  // The two of rank 0 keep their binding order before rank 20. The sub-container's 'c' stays
  // unseen from the parent.
  CHECK(LettersOf<Popups>(*container) == "abd");
  CHECK(LettersOf<Popups>(*sub) == "abcd");
}
