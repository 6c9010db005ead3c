#pragma once
#include "net/http/NetworkPackage.h"
#include "presentation/farm/requests/ErrorPopup.h"

namespace Features::Farm {

/// The part of a FarmCommonNetworkStateBase that knows neither state nor records.
class AnyNetworkState {
 public:
  struct NetworkNeeds {
    Factory<Common::ElasticLoaderController> Loader;
    Factory<Common::BackgroundAtCustomPlaceController> Background;
    Factory<ErrorPopupControllerWithResult> ErrorPopup;
    Ref<Common::IOverlayCanvas> Overlay;
  };
  virtual ~AnyNetworkState() = default;

 protected:
  using Outcome = Http::NetworkOutcome;
  static constexpr float ShowLoaderAfterSec = 2;

  AnyNetworkState(NetworkNeeds needs, std::string_view requestName)
      : _network(std::move(needs)), _requestName(requestName) {}

  /// Sends the request, and again as often as the player asks for that. A call while one runs does nothing. A failure
  /// of a handler is logged and leads to OnFail; a cancellation ends it in silence.
  Task<> SendRequestWithHandle(CancellationToken token);

  /// False for a state that shows a loader itself.
  virtual bool IsNeedLoader() const { return true; }
  /// The background lies behind the loader and the popups.
  virtual bool IsNeedBlackBackground() const { return true; }
  // A failed attempt. Each says whether the request is to be sent again; unless overridden it asks the player, and
  // calls OnFail after a no.
  virtual Task<bool> OnNoResponse(Outcome package, CancellationToken token);
  virtual Task<bool> OnUnhandled(Outcome package, CancellationToken token) { return OnError(package, token); }
  virtual Task<bool> OnError(Outcome package, CancellationToken token);
  // The player's answers to the two popups.
  virtual void UnhandledPopupResult(ErrorPopupResult) {}
  virtual void NoResponsePopupResult(ErrorPopupResult) {}
  /// The request is given up. After an exception the package is empty.
  virtual Task<> OnFail(Outcome package, CancellationToken token) = 0;

 private:
  virtual ControllerBase& AsState() = 0;
  virtual Task<Outcome> Attempt(CancellationToken token) = 0;
  virtual Task<> Succeed(CancellationToken token) = 0;
  Task<Outcome> AttemptWithLoader(CancellationToken token);
  Task<> ShowLoaderUntil(CancellationToken answered, CancellationToken token);
  Task<ErrorPopupResult> ShowErrorPopup(ErrorPopupArgs popupArgs, CancellationToken token);

  NetworkNeeds _network;
  std::string_view _requestName;
  bool _isConnectionFlowInProgress = false;
};

/// A state of the farm or the deco store that makes one request: with a loader when the answer is slow, and with popups
/// that offer to try again. TState is a State, a door or a WindowState; TPackage the Http::NetworkPackage of the call.
/// Push such a state with IgnoreInHistory: going back onto it would send the request again.
template <class TState, class TPackage>
class FarmCommonNetworkStateBase : public TState, public AnyNetworkState {
 public:
  void OnBackKeyPressed() override {
    if (!ErrorPopupControllerWithResult::CloseBelow(*this)) TState::OnBackKeyPressed();
  }

 protected:
  explicit FarmCommonNetworkStateBase(NetworkNeeds needs) : AnyNetworkState(std::move(needs), TypeName<TPackage>) {}

  virtual Task<TPackage> SendRequest(CancellationToken token) = 0;
  virtual Task<> OnSuccess(TPackage package, CancellationToken token) = 0;

 private:
  ControllerBase& AsState() final { return *this; }
  Task<Outcome> Attempt(CancellationToken token) final {
    _package = co_await SendRequest(std::move(token));
    co_return _package;
  }
  Task<> Succeed(CancellationToken token) final { return OnSuccess(_package, std::move(token)); }

  TPackage _package;
};

}  // namespace Features::Farm
