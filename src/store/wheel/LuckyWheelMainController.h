/*
 * Declares the controller that LuckyWheelStateImplementation runs once for a saved paid wheel and
 * once for a new one. Its input is a small struct, its services and child controllers arrive
 * through Needs, and the wheels themselves are separate controllers made by the factories there.
 * What the wheels have to share travels in one LuckyWheelStateData object, while the tokens for
 * waiting coins are governed by a cancellation source that lives as long as the controller.
 */
#pragma once
#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/background/BackgroundControllers.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "session/compliance/api/Consent.h"
#include "store/purchase/api/IPaymentsFacade.h"
#include "store/retention/api/RateUs.h"
#include "store/wheel/LuckyWheelCommonController.h"
#include "store/wheel/LuckyWheelConfigs.h"
#include "store/wheel/SuperLuckyWheelController.h"
#include "store/wheel/SuperWheelRecordNeeds.h"
#include "store/wheel/api/LuckyWheelState.h"

namespace Features::LuckyWheel {

// RunVisit fills this by position, as {isRestore, source, ParentTransform}, so the order of the
// fields matters as much as their types.
struct LuckyWheelMainStateData {
  bool RestoreSuperLuckyWheel = false;  ///< only the stored paid wheel is shown
  LuckyWheelRequestSource LuckyWheelSource{};
  Engine::Link<Engine::Node> ParentTransform;
};

/// One visit, over a dark background: the free wheel, the paid one when its product is known by then, and the popups
/// that may follow a wheel.
class LuckyWheelMainController : public Controller<LuckyWheelMainStateData> {
 public:
  static constexpr double LoadProductsDelayTime = 5;

  struct Needs {
    SuperWheelRecordNeeds Record;
    Ref<LuckyWheelConfigs> Configs;
    Ref<Common::IRepository<Common::VideoAdPlayerData>> VideoAds;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Payments::IPaymentsFacade> Payments;
    Factory<LuckyWheelCommonController> FreeWheel;
    Factory<SuperLuckyWheelController> SuperWheel;
    Factory<Common::BackgroundAtCustomPlaceController> Background;
    Factory<Common::LoaderController> Loader;
    Factory<Compliance::ConsentPreparationLogicController> Consent;
    Factory<RateUs::RateUsController> RateUs;
  };
  explicit LuckyWheelMainController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(LuckyWheelMainStateData data, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  // Whoever holds a token of this source gets its signal at the latest when the visit is disposed.
  void OnDispose() override { _coinsWait.Cancel(); }

  Task<> RunFreeWheel(CancellationToken token);
  Task<> RunAfterWheelPopups(CancellationToken token);
  /// False when the request has failed.
  Task<bool> TryLoadProduct(CancellationToken token);
  Task<> LoadProductUntilAnswered(CancellationToken token);
  Task<> LoadProductBehindLoader(CancellationToken token);

  Needs _use;
  bool _isRestore = false, _isSuperLuckyWheelStateResourceReady = false;
  // SuperLuckyWheelController takes a Ref of this type and reads Product, ParentTransform and
  // CoinsWait through it. For a wheel that is not paid yet it dereferences Product, which must be
  // set by then.
  Ref<LuckyWheelStateData> _visit;
  CancellationSource _coinsWait;
};

}  // namespace Features::LuckyWheel
