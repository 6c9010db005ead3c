// One reward and one price through the finance processor, with everybody told, without a meter on the screen.
#include <benchmark/benchmark.h>

#include "common/finance/FinanceInstaller.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/IdleFeaturesFixture.h"
#include "common/player/PlayerFixture.h"

using namespace Common;

static void RewardAndPrice(benchmark::State& state) {
  // Set before anything is built, so that less important messages do not add to the time.
  SetMinimumLogLevel(LogLevel::Information);
  PlayerFixture game;
  InstallFinance(*game.Services);
  IdleFeatures::Install(*game.Services);
  game.Start();
  game.Services->CreateEager();
  auto finance = game.Services->Resolve<IFinanceProcessor>();
  auto reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, 100);
  auto price = std::make_shared<PriceWithAmount>(RewardSkuId::Credits, 100);
  // The reward and the price are both 100 credits and cancel out, so each round starts from the
  // same balance. The recorded events are cleared, or their list would grow with the number of
  // rounds.
  for (auto _ : state) {
    finance->Process(reward, SkuChangeSource::InLevel);
    finance->Process(price, SkuChangeSource::InLevel);
    game.Analytics->Events.clear();
  }
  // Two Process calls a round.
  state.SetItemsProcessed(2 * state.iterations());
}
BENCHMARK(RewardAndPrice);
