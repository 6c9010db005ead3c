/*
 * Checks the feature filters on short lists, and the holder's switching of set-ups across
 * registration, refusal, replacement and clean-up.
 */
#include "framework/systems/EcsFeatureSetup.h"

#include <doctest/doctest.h>

#include "base/Errors.h"
#include "framework/systems/EcsBusinessFeature.h"

using namespace Common::Ecs;
using namespace Common::Ecs::FeaturePresets;

namespace {
// Declared only: they serve as tags to get distinct system types.
class A;
class B;
class C;
const SystemType a = GetSystemType<A>(), b = GetSystemType<B>(), c = GetSystemType<C>();
using Types = std::vector<SystemType>;

// Empty lists will do, since the holder tells set-ups apart by class.
struct First : CustomEcsFeatureSetup {
  First() : CustomEcsFeatureSetup({}) {}
};
struct Second : CustomEcsFeatureSetup {
  Second() : CustomEcsFeatureSetup({}) {}
};
}  // namespace

TEST_CASE("features take their systems out of a list or keep only them") {
  // Names c before a, yet the results below follow the preset, where a comes first.
  EcsBusinessFeature onlyB{{b}}, onlyCA{{c, a}};
  Types preset{a, b, c, b};
  CHECK(DisableFeatures(preset, {&onlyB}) == Types{a, c});
  CHECK(DisableFeatures(preset, {}) == Types{a, b, c});
  CHECK(OnlyFeatures(preset, {&onlyCA}) == Types{a, c});
  CHECK(OnlyFeatures(preset, {&onlyCA, &onlyB}) == Types{a, b, c});
  CHECK(OnlyFeatures(preset, {}).empty());
}

TEST_CASE("set-ups are switched by their class as long as they are registered") {
  EcsFeatureSetupsHolder holder;
  // Nothing is registered yet, so this must pass without effect.
  holder.SetEnableFeature<First>(false);
  auto first = std::make_shared<First>(), another = std::make_shared<First>();
  auto second = std::make_shared<Second>();
  holder.RegisterEcsFeatureSetups({first, second});
  holder.SetEnableFeature<First>(false);
  CHECK(!first->IsEnabled());
  CHECK(second->IsEnabled());
  // Two of one class are refused, and the checks after it show that first and second are still
  // registered.
  CHECK_THROWS_AS(holder.RegisterEcsFeatureSetups({first, another}), ArgumentError);
  holder.SetEnableAllBy([](auto type) { return type == typeid(First); });
  CHECK(first->IsEnabled());
  CHECK(!second->IsEnabled());
  // Replaces the whole registration: first is out of reach now and stays enabled through
  // DisableAll.
  holder.RegisterEcsFeatureSetups({second});
  holder.SetEnableAll();
  holder.DisableAll();
  CHECK(first->IsEnabled());
  CHECK(!second->IsEnabled());
  holder.CleanUp();
  holder.SetEnableAll();
  CHECK(!second->IsEnabled());
}
