#pragma once
#include "common/finance/FeatureGoods.h"
#include "common/flags/Feature.h"
#include "farm/season/api/FarmNetworkStateBase.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/popups/RecompletionPopupViews.h"
#include "farm/season/states/FarmWindowState.h"

namespace Features::Farm {

/// Asks whether the season is really to start over. Without its flag the answer is yes at once.
class StartOverPopupController : public ControllerWithResult<StartOverResponseType>, public Common::OpensViews {
 public:
  StartOverPopupController(Ref<Common::ISegmentationProvider> flags, Ref<Common::IOverlayCanvas> overlay)
      : _flags(std::move(flags)), _overlay(std::move(overlay)) {}

  /// The first answer counts.
  void Answer(StartOverResponseType answer) { _completionSource.TrySetResult(answer); }

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StartOverResponseType> RunningForResult(CancellationToken token) override;

  Ref<Common::ISegmentationProvider> _flags;
  Ref<Common::IOverlayCanvas> _overlay;
  CompletionSource<StartOverResponseType> _completionSource;
};

/// Offers to play a finished season again, and enters the farm anew once the server has agreed.
class FarmRecompletionPopupState
    : public FarmNetworkStateBase<FarmWindowState<RecompletionPopupView>, RecompletePackage> {
 public:
  struct Needs {
    FarmNetworkNeeds Network;
    Ref<SeasonProgressRepository> Stored;
    Ref<Common::IRepository<Common::FarmHarvestMultiplierData>> Harvest;
    Ref<IFarmProgressService> Progress;
    Ref<FarmCanvas> Canvas;
    Factory<StartOverPopupController> StartOver;
  };
  explicit FarmRecompletionPopupState(Needs needs) : FarmNetworkStateBase(needs.Network), _use(std::move(needs)) {}

  void OnBackKeyPressed() override;

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override;
  Task<RecompletePackage> SendRequest(CancellationToken token) override;
  Task<> OnSuccess(RecompletePackage package, CancellationToken token) override;
  Task<> OnRecompleteButtonClicked();

  Needs _use;
};

}  // namespace Features::Farm
