/*
 * Checks that a holder keeps the newest bound object while owners overlap, and that a container
 * injects whichever one is current at the time of the resolve.
 */
#include "framework/controllers/ObjectHolder.h"

#include <doctest/doctest.h>

namespace {
struct Level {
  int Number;
};
struct Popup : Object {
  Ref<Level> Shown;
  explicit Popup(Ref<Level> level) : Shown(std::move(level)) {}
};
}  // namespace

TEST_CASE("an older owner's release does not take the newer one's object away") {
  ObjectHolderAcrossControllersChildren<Level> holder;
  auto first = holder.GetDisposableFromBindObject(std::make_shared<Level>(1));
  auto second = holder.GetDisposableFromBindObject(std::make_shared<Level>(2));
  // The second bind raised the shared version from 1 to 2, so this release compares 2 with its own
  // 1 and does nothing.
  first->Dispose();
  CHECK(holder.CurrentValue()->Number == 2);
  second->Dispose();
  CHECK_THROWS_WITH_AS(holder.CurrentValue(), "Value of holder was disposed or wasn't initialized Level",
                       ObjectDisposed);
}

TEST_CASE("who is made while an object is bound gets that one") {
  auto container = std::make_shared<Container>();
  container->Bind<Popup>().Transient();
  BindHolder<Level>(*container);
  auto holder = container->Resolve<ObjectHolderAcrossControllersChildren<Level>>();
  auto first = holder->GetDisposableFromBindObject(std::make_shared<Level>(1));
  auto popup = container->Resolve<Popup>();
  // Binding anew doesn't reach the first popup, which took its Ref when it was made; the transient
  // Resolve below asks the holder again.
  auto second = holder->GetDisposableFromBindObject(std::make_shared<Level>(2));
  CHECK(popup->Shown->Number == 1);
  CHECK(container->Resolve<Popup>()->Shown->Number == 2);
}
