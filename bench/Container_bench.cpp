/*
 * Times how long the container takes to build an object whose constructor takes five services,
 * beside a direct make_shared of the same object. Both benchmarks fill their container through
 * MakeContainer, and the second resolves its services before the loop, so the difference between
 * the two is the cost of resolving.
 */
#include <benchmark/benchmark.h>

#include "base/Container.h"

namespace {
template <int>
struct Service : Object {};
struct Popup : Object {
  Popup(Ref<Service<0>>, Ref<Service<1>>, Ref<Service<2>>, Ref<Service<3>>, Ref<Service<4>>) {}
};

Ref<Container> MakeContainer() {
  auto container = std::make_shared<Container>();
  // Binds Service<0> to Service<4>, one for each parameter of Popup's constructor; the two must be
  // changed together.
  [&]<int... I>(std::integer_sequence<int, I...>) {
    (container->Bind<Service<I>>().Single(), ...);
  }(std::make_integer_sequence<int, 5>());
  container->Bind<Popup>().Transient();
  return container;
}
}  // namespace

/// A new object with five dependencies; at most 300 ns.
static void ResolveTransient(benchmark::State& state) {
  auto container = MakeContainer();
  for (auto _ : state) benchmark::DoNotOptimize(container->Resolve<Popup>());
}
BENCHMARK(ResolveTransient);

/// The same by hand: what the object itself costs.
static void MakeByHand(benchmark::State& state) {
  auto container = MakeContainer();
  auto s0 = container->Resolve<Service<0>>();
  auto s1 = container->Resolve<Service<1>>();
  auto s2 = container->Resolve<Service<2>>();
  auto s3 = container->Resolve<Service<3>>();
  auto s4 = container->Resolve<Service<4>>();
  for (auto _ : state) benchmark::DoNotOptimize(std::make_shared<Popup>(s0, s1, s2, s3, s4));
}
BENCHMARK(MakeByHand);
