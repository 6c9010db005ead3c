#include "common/options/Options.h"

#include <doctest/doctest.h>

using namespace Common;

namespace {
struct ShopOptions {
  int Price = 5;
  std::string Name;
};
struct Shop : Object {
  explicit Shop(Ref<IOptionsMonitor<ShopOptions>> options) : Options(options) {}
  Ref<IOptionsMonitor<ShopOptions>> Options;
};
}  // namespace

TEST_CASE("a changed value reaches who holds the monitor and who listens") {
  auto container = std::make_shared<Container>();
  auto provider = std::make_shared<OptionsProvider<ShopOptions>>(ShopOptions{7, "old"});
  container->Bind<OptionsRoot>().Single();
  container->Bind<Shop>().Transient();
  provider->RegisterInRoot(*container->Resolve<OptionsRoot>());

  auto shop = container->Resolve<Shop>();
  auto before = shop->Options->CurrentValue();
  CHECK(before == shop->Options->CurrentValue());
  std::string heard;
  auto listening = shop->Options->OnChange(
      [&](const ShopOptions& options) { heard += options.Name + shop->Options->CurrentValue()->Name + " "; });
  provider->ChangeValue({8, "new"});
  provider->ChangeValue({9, "newer"});
  listening.Dispose();
  provider->ChangeValue({10, "last"});
  CHECK(heard == "newnew newernewer ");
  CHECK(before->Name == "old");
  CHECK(shop->Options->CurrentValue()->Price == 10);
}

TEST_CASE("steps run in their order, and a refused value is not kept") {
  auto provider = std::make_shared<OptionsProvider<ShopOptions>>(ShopOptions{-1, "shop"});
  OptionsMonitor<ShopOptions> monitor(
      {.Providers = {provider},
       .PostConfigures = {[](ShopOptions& options) { options.Price *= 10; }},
       .Validations = {[](const ShopOptions& options) { return options.Price < 0 ? "The price is negative." : ""; }}});
  for (int again = 0; again < 2; ++again) {
    CHECK_THROWS_WITH_AS(monitor.CurrentValue(), "The price is negative.", OptionsValidationError);
  }
  provider->ChangeValue({2, "shop"});
  CHECK(monitor.CurrentValue()->Price == 20);
}

TEST_CASE("a set's own options go before those that it inherits") {
  auto provide = [](int price) { return std::make_shared<OptionsProvider<ShopOptions>>(ShopOptions{price, ""}); };
  auto inherited = std::make_shared<OptionsSet>();
  inherited->Providers = {provide(1), std::make_shared<OptionsProvider<int>>(42)};
  OptionsSet set;
  set.InheritedFrom = inherited;
  set.Providers = {provide(2), provide(3)};
  OptionsRoot root;
  CHECK(root.GetMonitor<ShopOptions>() == nullptr);
  set.RegisterInRoot(root);
  CHECK(root.GetMonitor<ShopOptions>()->CurrentValue()->Price == 3);
  CHECK(*root.GetMonitor<int>()->CurrentValue() == 42);
}
