/*
 * Checks that LuckyWheelConfigs goes on serving the last valid free wheel when a faulty one
 * arrives, and that the spin's target and the wedge under the pointer agree.
 */
#include <doctest/doctest.h>

#include <functional>

#include "common/options/Options.h"
#include "common/player/configs/LuckyWheelConfig.h"
#include "store/wheel/LuckyWheelConfigs.h"
#include "store/wheel/views/LuckyWheelSpinWheelAnimator.h"

using namespace Features::LuckyWheel;

TEST_CASE("a wheel that can't be drawn or shown is refused, and the last good one stays") {
  using Wheel = Common::LuckyWheelConfigData;
  const std::function<void(Wheel&)> faults[] = {
      [](Wheel& wheel) { wheel.Wedges.pop_back(); }, [](Wheel& wheel) { wheel.Wedges[3].Rewards.clear(); },
      [](Wheel& wheel) { wheel.Wedges[3].WedgeIndex = 4; }, [](Wheel& wheel) { wheel.Wedges[3].Weight = -1; },
      [](Wheel& wheel) {
        for (auto& wedge : wheel.Wedges) wedge.Weight = 0;
      }};
  auto free = std::make_shared<Common::OptionsProvider<Wheel>>();
  auto monitor = std::make_shared<Common::OptionsMonitor<Wheel>>(Common::OptionsSteps<Wheel>{.Providers = {free}});
  using Paid = Common::SuperLuckyWheelConfigData;
  LuckyWheelConfigs configs(monitor, std::make_shared<Common::OptionsMonitor<Paid>>(Common::OptionsSteps<Paid>()));
  CHECK(Validate(configs.Free()));
  // Without any provider the free wheel is still valid, but the paid one is not, and
  // SuperLuckyWheelController then drops its offer.
  CHECK(!Validate(configs.Super()));

  auto good = GetDefaultWheel();
  // The weight marks this wheel: each faulty one starts from a fresh default, so accepting it
  // would lose the 77.
  good.Wedges[0].Weight = 77;
  free->ChangeValue(good);
  for (auto& spoil : faults) {
    auto wheel = GetDefaultWheel();
    spoil(wheel);
    free->ChangeValue(wheel);
    CHECK(configs.Free().Wedges[0].Weight == 77);
  }
}

TEST_CASE("the pointer turns clockwise and ends over the wedge that was asked for") {
  for (int wedge = 0; wedge < 8; ++wedge) CHECK(GetWedgeAt(GetSpinTarget(wedge)) == wedge);
  // Three whole turns and 0.125 of one, which is 45 degrees, the width of one wedge out of eight.
  CHECK(GetSpinTarget(7) == 3.125f);
  // Wedge 0 reaches half a wedge, 22.5 degrees, with the edge included. Just past it comes 7 and
  // not 1, so the numbers fall as the turn grows.
  CHECK(GetWedgeAt(22.5f / 360) == 0);
  CHECK(GetWedgeAt(22.6f / 360) == 7);
}
