#pragma once
#include "base/SharedTask.h"
#include "common/finance/meters/TransactionAnimationController.h"
#include "farm/deco/api/DecoCurrencyMeterView.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/api/DecoStoreRequests.h"
#include "framework/controllers/Controller.h"
#include "presentation/finance/MeterViewNotifier.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Deco {

// A screen sends these down to its DecoCurrencyMeterController.
class ShowDecoCurrencyMeterEvent : public AnonymousControllerEvent {};
class HideDecoCurrencyMeterEvent : public AnonymousControllerEvent {};

struct DecoCurrencyMeterArgs {
  bool IsVisible = false;  ///< at once; else from the first ShowDecoCurrencyMeterEvent on
  Engine::Link<Engine::Node> Parent;
};

/// Shows the balance of the store's currency on a screen while there is such a currency. A tap opens the store.
class DecoCurrencyMeterController : public Controller<DecoCurrencyMeterArgs>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::DecoCurrencyData>> Currency;
    Ref<IDecoCurrencyFeature> CurrencyFeature;
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreObserver> Requests;
    Ref<Common::TransactionAnimationController> Transactions;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::Meters::MeterViewNotifiers> Notifiers;
    Ref<Common::IAssetProvider> ParticleAssets;
  };
  explicit DecoCurrencyMeterController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(DecoCurrencyMeterArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  bool HandleEvent(const ControllerEvent& event) override;

  bool IsFeatureAvailable() const {
    return _use.CurrencyFeature->IsFeatureAvailable() && _use.Store->IsFeatureAvailable();
  }
  void OnFeatureStateChanged();
  Task<> MakeOnce();
  Task<> Make();
  Task<> ShowDecoCurrencyMeter();
  void SetVisibility(bool isVisible);

  Needs _use;
  DecoCurrencyMeterArgs _arguments;
  std::optional<SharedTask<>> _making;  // while one is under way
  Engine::Link<DecoCurrencyMeterView> _view;
  bool _isWanted = false;  // as the latest event said
};

/// The picture of a collection's currency; none when it can't be loaded.
Task<Engine::Sprite> GetDecoCurrencyIcon(Common::IAssetProvider& assets, int collectionId, CancellationToken token);

}  // namespace Features::Deco
