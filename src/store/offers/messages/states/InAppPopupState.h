#pragma once
#include "presentation/flows/Loader.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/popups/GenericPopupController.h"
#include "store/offers/OfferAssets.h"
#include "store/offers/messages/DynamicFields.h"
#include "store/offers/messages/InAppCollectRewardController.h"
#include "store/offers/messages/views/InAppPopupView.h"

namespace Features::Offers {

class ProcessInAppCtaActionState;

struct ShowInAppPopupPayload {
  InAppRef ActiveInAppInfo;
  Ref<Offers::InAppPopupAssets> InAppPopupAssets;  ///< none for a message that acts by itself
};

/// Shows one message. Every way out but its link collects its reward first; a button whose reward didn't come leaves
/// the popup open.
class InAppPopupState : public Common::WindowState<InAppPopupView, ShowInAppPopupPayload> {
 public:
  static constexpr auto InAppPopupKey = "InAppPopup";

  struct Needs {
    Factory<ProcessInAppCtaActionState> Action;
    Factory<InAppCollectRewardController> Collect;
    Factory<Common::GenericPopupController> StockPopup;
    Ref<Common::IOverlayCanvas> Overlay;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<DynamicFieldDataProviderFacade> DynamicFields;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::ITimeService> Time;
    Ref<InAppsObserver> Observer;
    Ref<InAppsNotifier> Notifier;
    Ref<InAppsConfirmationHandler> Confirmations;
  };
  explicit InAppPopupState(Needs needs) : _use(std::move(needs)) {}

  void OnBackKeyPressed() override {
    if (!Common::GenericPopupController::PressBelow(*this)) WindowState::OnBackKeyPressed();
  }

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override;
  StackInstruction AfterFailure() override { return ToAction({}); }

  const InAppRef& Message() const { return Payload().ActiveInAppInfo; }
  /// Without a button nothing is done, and the queue goes on.
  StackInstruction ToAction(InAppCtaButtonData button);
  Task<> TryToExecuteAutoAction();
  Task<> ProcessCta(InAppCtaIndexedButtonData button);
  /// Confirms a plain message, and collects a reward. None where there is nothing to collect.
  Task<std::optional<InAppCollectRewardStatus>> TryProcessPerformedAction();

  Needs _use;
  Subscription _removed;  // until the first button
};

}  // namespace Features::Offers
