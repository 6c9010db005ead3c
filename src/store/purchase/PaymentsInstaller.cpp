#include "store/purchase/PaymentsInstaller.h"

#include "common/player/purchases/PaymentConstants.h"
#include "common/settings/ProjectConstants.h"
#include "engine/content/Catalogue.h"
#include "engine/device/Folders.h"
#include "engine/device/PretendAppStore.h"
#include "engine/scene/ComponentType.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "session/login/api/ServicesStart.h"
#include "store/purchase/PaymentsFacade.h"
#include "store/purchase/api/PurchaseWithLoaderController.h"
#include "store/purchase/free/FreePurchaseRecoveryHandler.h"
#include "store/purchase/goods/PurchaseConsumeHandler.h"
#include "store/purchase/goods/PurchaseCountMigrationController.h"
#include "store/purchase/reports/PaymentsFacadeAnalytics.h"
#include "store/purchase/restore/RestoreStates.h"

namespace Features::Payments {

namespace {

class FreePurchasesHubPart : public Hub::HubPart {
 public:
  explicit FreePurchasesHubPart(Ref<FreePurchaseRecoveryHandler> recovery) : _recovery(std::move(recovery)) {}
  void OnRun() override { _recovery->StartRecovery(); }

 private:
  Ref<FreePurchaseRecoveryHandler> _recovery;
};

/// A build for a real store binds its IAppStore, StoreKind and StoreKey in the place of these.
void BindPretendStore(Container& container) {
  using Engine::PretendAppStore;
  container
      .Bind<PretendAppStore>([](InjectContext&) {
        return std::make_shared<PretendAppStore>(
            Engine::Folders::Persistent() / "store",
            Engine::FindInstalledContent().parent_path() / "services" / "products.json",
            Common::ProjectConstants::PackageId);
      })
      .As<Engine::IAppStore>()
      .Single();
  container.Bind(std::make_shared<StoreKind>(StoreKind::Google()));
  container
      .Bind<StoreKey>([](InjectContext& context) {
        return std::make_shared<StoreKey>([store = context.Resolve<PretendAppStore>()] { return store->PublicKey(); });
      })
      .Single();
}

}  // namespace

void InstallPayments(Container& container) {
  Engine::RegisterComponents<PurchaseFailedPopupView, PurchaseSuccessPopupView>();
  BindPretendStore(container);
  container.Bind<TarnuIapStoreRequestExecutor>().As<BaseStoreRequestExecutor>().Single();
  container.Bind<ReceiptInspector>().Single();
  container.Bind<PaymentsInitializeStoreController>().Single();
  container.Bind<CachedProductsProvider>().Single();
  container.Bind<PaymentsProductsController>().Single();

  container.Bind<LocalPurchases>().Single();
  container.Bind<LastingRecord>().Single();
  container.Bind<PurchaseValidator>().As<IPurchaseValidator>().Single();
  container.Bind<PaymentsPurchaseController>().Single();
  container.Bind<PurchaseFinalizer>().As<Common::IRestoredProducts>().Single();  // paid products are shown first
  container.Bind<PaymentsFacade>().As<IPaymentsFacade>().Single();
  Common::JoinServicesStart<IPaymentsFacade>(
      container, "Store",
      [](IPaymentsFacade& payments, CancellationToken token) { return payments.InitializeStore(token); });

  container.Bind<FreePurchaseValidator>().Single();
  container.Bind<FreePaymentsFacade>().As<IFreePaymentsFacade>().Single();
  container.Bind<FreePurchaseRecoveryHandler>().As<Common::IRestoredProducts, Common::IBootstrapInitialize>().Single();
  container.Bind<FreePurchasesHubPart>().Transient().Joins<Hub::MapHub>();

  container.Bind<PurchaseCountMigrationController>().As<IPurchaseCountController>().Single();
  container.Bind<PurchaseAccumulationRewardHandler>().Single();
  container.Bind<PurchaseConsumeHandler>().As<IPurchaseConsumeHandler>().Transient();
  container.Bind<PaymentsAnalytics>().Single();
  container.Bind<PaymentsFacadeAnalytics>().As<Common::IBootstrapInitialize>().Single();

  container.Bind<PurchaseWithLoaderController>();
  container.Bind<PaymentsResultPopupsController>();
  container.Bind<PurchaseFailedPopupController>();
  container.Bind<PurchaseSuccessPopupController>();
  container.Bind<PurchaseRestoredStateImplementation>().As<Common::PurchaseRestoredState>();
  container.Bind<RestorePurchasesState>();
  Hub::JoinMapChain<RestorePurchasesState>(container, "RestorePurchasesState");
}

}  // namespace Features::Payments
