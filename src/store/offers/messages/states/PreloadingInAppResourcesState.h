#pragma once
#include "framework/states/State.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "store/offers/OfferAssets.h"
#include "store/offers/messages/PushedInApps.h"

namespace Features::Offers {

class InAppPopupState;

/// Gets a message's look, from the device or behind a loader from the server, and counts the message as seen. A message
/// whose look can't be had is dropped.
class PreloadingInAppResourcesState : public State<InAppRef> {
 public:
  /// Seconds for which the popup waits until the server has been told of it.
  static constexpr double LongestReport = 2;

  struct Needs {
    Factory<InAppPopupState> Popup;
    Factory<Common::ElasticLoaderWithBackgroundController> Loader;
    Ref<Common::IOverlayCanvas> Overlay;
    Ref<OfferAssetsProvider> Assets;
    Ref<InAppsService> InApps;
    Ref<InAppsObserver> Observer;
    Ref<InAppsNotifier> Notifier;
    Ref<InAppsConfirmationHandler> Confirmations;
    Ref<InAppsViewInfoProvider> Views;
  };
  explicit PreloadingInAppResourcesState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(InAppRef inApp, CancellationToken) override {
    _inApp = std::move(inApp);
    return {};
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  // Both give none unless the popup's and the badge's look are there.
  Task<Ref<InAppPopupAssets>> PreloadAndValidateInAppAssets(CancellationToken token);
  Task<Ref<InAppPopupAssets>> LoadBehindLoader(CancellationToken token);
  /// Goes on when the player no longer waits for it.
  Task<bool> DownloadInAppAssets();
  Task<> SetInAppsAsViewed();

  Needs _use;
  InAppRef _inApp;
  bool _isLookLate = false;  // then the message comes again in a later run
};

}  // namespace Features::Offers
