/*
 * Registers the finance processor, the processors of the single goods, the formats of rewards and
 * the analytics in the container. The goods share one interface, ISkuProcessor, while the other
 * services are bound to interfaces of their own or to their own type. The repositories and feature
 * interfaces that the goods ask for are not bound here, so they have to be in the container by the
 * time the goods are resolved.
 */
#include "common/finance/FinanceInstaller.h"

#include "common/finance/FeatureGoods.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/finance/PlayerGoods.h"
#include "common/finance/RewardFormats.h"
#include "common/finance/meters/TransactionAnimationController.h"

namespace Common {
namespace {
// Binds one more processor under ISkuProcessor. The word "template" is required since the type of
// Bind's result depends on T.
template <class T>
void BindGoods(Container& container) {
  container.Bind<T>().template As<ISkuProcessor>().Single();
}
}  // namespace

void InstallFinance(Container& container) {
  container.Bind<FinanceProcessor>().As<IFinanceProcessor>().Single();
  BindGoods<FinanceProcessorWallet>(container);
  BindGoods<CropMasterExtraPicksFinanceProcessor>(container);
  BindGoods<MissionPointsFinanceProcessor>(container);
  BindGoods<SuperLuckyWheelFinanceProcessor>(container);
  BindGoods<TurboHarvestFinanceProcessor>(container);
  BindGoods<DoubleHarvestFinanceProcessor>(container);
  BindGoods<WinStreakFinanceProcessor>(container);
  BindGoods<DiceEnergyFinanceProcessor>(container);
  BindGoods<GoldenTicketFinanceProcessor>(container);
  BindGoods<GemsFinanceProcessor>(container);
  BindGoods<DecoItemFinanceProcessor>(container);
  BindGoods<DecoCurrencyFinanceProcessor>(container);
  BindGoods<DecoCouponFinanceProcessor>(container);
  BindGoods<DiceFinanceProcessor>(container);
  BindGoods<NarrativeFinanceProcessor>(container);
  BindGoods<FarmHarvestMultiplierFinanceProcessor>(container);
  // Bound as itself, because the goods ask for the class and not for an interface.
  container.Bind<GoodsAnalytics>().Single();
  container.Bind<TransactionAnimationController>().As<ITransactionAnimationController>().Single();
  container.Bind<DefaultRewardFormatConverter>().As<IRewardFormatConverter>().Single();
  container.Bind<RewardFormatConverterFacade>().As<IRewardFormatConverterFacade>().Single();
  container.Bind<FinanceAnalytics>().As<IFinanceAnalytics>().Single();
  // Its constructor subscribes to the finance processor and nobody calls it afterwards; created
  // late, it would miss the processes completed before.
  container.Bind<FinanceAnalyticsProcessor>().Eager();
}

}  // namespace Common
