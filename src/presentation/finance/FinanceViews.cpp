/*
 * Makes the meter and reward components known to the engine and binds their view models,
 * controllers and particle provider. The notifiers have an installer of their own, and
 * GemsMeterController needs both.
 */
#include "presentation/finance/FinanceViews.h"

#include "presentation/finance/CreditsMeterController.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/finance/GemsMeter.h"
#include "presentation/finance/ImageRewardGraphic.h"
#include "presentation/finance/MeterViewNotifier.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Common {

void RegisterFinanceComponents() {
  Engine::RegisterComponents<CreditsMeterView, GemsMeterView, CreditsMeterParticles, GemsMeterParticles,
                             DecoCurrencyMeterParticles, ImageRewardGraphic>();
}

void InstallFinanceViews(Container& container) {
  RegisterFinanceComponents();
  // Shared as one object, so that the screen that sets its view and the code that uses it meet in
  // the same place. The controllers aren't shared, as each keeps the state of its own screen.
  container.Bind<CreditsMeterViewModel>().Single();
  container.Bind<CreditsMeterController>();
  container.Bind<GemsMeterController>();
  container.Bind<GemsMeterViewModel>().Single();
  container.Bind<TransactionParticleProvider>().As<ITransactionParticleProvider>().Single();
  container.Bind<ImageRewardSpriteProviderFacade>().Single();
}

void InstallMeterNotifiers(Container& container) { container.Bind<Meters::MeterViewNotifiers>().Single(); }

}  // namespace Common
