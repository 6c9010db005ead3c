#pragma once
#include "farm/season/api/FarmRequests.h"
#include "farm/season/api/FarmScreen.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "presentation/farm/requests/FarmCommonNetworkStateBase.h"

namespace Features::Farm {

struct FarmNetworkNeeds {
  AnyNetworkState::NetworkNeeds Network;
  Factory<FarmIdleState> Idle;
  Ref<IFarmAlerts> Alerts;
  Ref<IFarmAnalytics> Analytics;
};

/// A request of a state in the farm's machine. Given up without a connection it leads to the idle farm; after any other
/// failure, and with the third refusal, to the map.
template <class TState, class TPackage>
class FarmNetworkStateBase : public FarmCommonNetworkStateBase<TState, TPackage> {
 protected:
  static constexpr int AutoCloseFarmAfterErrorsCount = 2;

  explicit FarmNetworkStateBase(FarmNetworkNeeds needs)
      : FarmCommonNetworkStateBase<TState, TPackage>(needs.Network), _farm(std::move(needs)) {}

  IFarmAnalytics& FarmAnalytics() const { return *_farm.Analytics; }
  void CloseFarm() { this->BubbleEvent(Common::CloseFarmStateEvent(Common::FarmExitType::Map)); }

  Task<bool> OnError(Http::NetworkOutcome package, CancellationToken token) override {
    if (++_errorsCount <= AutoCloseFarmAfterErrorsCount) co_return co_await AnyNetworkState::OnError(package, token);
    _farm.Alerts->SendFarmErrorsOverflowAlert();
    CloseFarm();
    co_return false;
  }
  void UnhandledPopupResult(ErrorPopupResult result) override {
    result == ErrorPopupResult::TryAgain ? FarmAnalytics().SendOopsPopupTryAgainImpressionClick()
                                         : FarmAnalytics().SendOopsPopupCloseImpressionClick();
  }
  Task<> OnFail(Http::NetworkOutcome package, CancellationToken) override {
    package.IsNoResponseException() ? this->Complete(this->GoTo(_farm.Idle).Forward().WithoutPayload()) : CloseFarm();
    return {};
  }

 private:
  FarmNetworkNeeds _farm;
  int _errorsCount = 0;
};

}  // namespace Features::Farm
