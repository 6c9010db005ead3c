/*
 * Runs three closed doors, a state, a controller with a result and a plain one, in a test tree and
 * checks how they end. A real class bound later in the same container then takes over.
 */
#include "framework/states/Door.h"

#include <doctest/doctest.h>

#include "framework/controllers/TestTree.h"

namespace {
struct Shelf {};
struct SaleShelf : Shelf {};
class ShopDoor : public State<Shelf> {};
class PriceDoor : public ControllerWithResult<int> {};
class MetricsDoor : public Controller<> {};

class RealPrice : public PriceDoor {
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<int> RunningForResult(CancellationToken) override { co_return 7; }
};

template <class Payload>
constexpr bool kShopTakes = requires(Factory<ShopDoor> shop) { StateMachineTools::GoTo(shop).WithPayload(Payload()); };
static_assert(kShopTakes<Shelf> && !kShopTakes<SaleShelf>, "a derived payload would be sliced");
}  // namespace

TEST_CASE("a closed door ends at once, until a real class is bound under it") {
  auto container = std::make_shared<Container>();
  BindDoors<ShopDoor, PriceDoor, MetricsDoor>(*container);
  // A second binding of the same door must not get in the way of its factory.
  BindDoors<ShopDoor>(*container);
  TestTree tree;
  auto& children = tree.Children();
  CHECK(RunToEnd(children.RunToDisposeForResult(Factory<ShopDoor>(container), Shelf())).Entry->IsGoBack);
  CHECK(RunToEnd(children.RunToDisposeForResult(Factory<PriceDoor>(container))) == 0);
  // There is no answer to check: it is enough that the task finishes.
  RunToEnd(children.RunToDispose(Factory<MetricsDoor>(container)));

  // The closed door is only a fallback, so this binding wins.
  container->Bind<RealPrice>().As<PriceDoor>();
  CHECK(RunToEnd(children.RunToDisposeForResult(Factory<PriceDoor>(container))) == 7);
}
