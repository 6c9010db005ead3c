/*
 * Checks the short text that the facade gives for a reward, with a string table that holds nothing
 * but the two hour formats. Each reward goes through GetFormattedReward, whose task is run to its
 * end at once, and the result is compared with the expected text. A decoration has no such text
 * and has to throw.
 */
#include "common/finance/RewardFormats.h"

#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "engine/localization/StringTables.h"

using namespace Common;

TEST_CASE("what stands beside the icon of a reward") {
  Engine::StringTables::Current().Open({"en"}, [](std::string) -> Task<std::string> {
    co_return R"({"CommonTerms": {"Common/RewardsPopup/IntegerHourFormat": "{0}hr",
                                  "Common/RewardsPopup/DoubleHourFormat": "{0}hr"}})";
  });
  auto container = std::make_shared<Container>();
  container->Bind<DefaultRewardFormatConverter>().As<IRewardFormatConverter>().Transient();
  container->Bind<RewardFormatConverterFacade>().Transient();
  auto formats = container->Resolve<RewardFormatConverterFacade>();
  auto textOf = [&](Ref<IReward> reward) { return RunToEnd(formats->GetFormattedReward(reward, {})); };
  struct Case {
    RewardSkuId Kind;
    std::int32_t Amount;
    std::string Text;
  };
  // Turbo harvest amounts are milliseconds: 7,200,000 / 3,600,000 gives 2 hours, written without
  // decimals, and 5,400,000 gives 1.5.
  for (auto& [kind, amount, text] : {Case{RewardSkuId::Credits, 12345, "12,345"},
                                     {RewardSkuId::MissionPoints, 40, "40"},
                                     {RewardSkuId::FreeWild, 3, "x3"},
                                     {RewardSkuId::GoldenTicket, 1, ""},
                                     {RewardSkuId::TurboHarvest, 7'200'000, "2hr"},
                                     {RewardSkuId::TurboHarvest, 5'400'000, "1.5hr"}}) {
    CHECK(textOf(std::make_shared<RewardWithAmount>(kind, amount)) == text);
  }
  CHECK(textOf(std::make_shared<RewardWithMultiplier>(RewardSkuId::FarmHarvestMultiplier, 1.25)) == "+125%");
  // The fraction is cut off, not rounded: 2.7 becomes 2.
  CHECK(textOf(std::make_shared<RewardWithMultiplier>(RewardSkuId::DoubleCredits, 2.7)) == "x2");
  CHECK_THROWS_AS(textOf(std::make_shared<DecoItemReward>(101)), InvalidOperation);
}
