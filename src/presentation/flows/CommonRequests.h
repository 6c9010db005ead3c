#pragma once
#include "base/SharedTask.h"
#include "common/data/LoaderType.h"
#include "common/localization/Localization.h"
#include "common/player/records/PurchaseRecords.h"
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/states/StackedControllerInfo.h"

// What one state tells another when it goes there. The same object can rise in the tree as a request: an ancestor
// answers it by going to the state with it. TargetTransform is the node under which the popup or screen is placed.

namespace Common {

class RequestGameRulesStateEvent : public AnonymousControllerEvent {
 public:
  explicit RequestGameRulesStateEvent(Engine::Link<Engine::Node> target) : TargetTransform(target) {}
  Engine::Link<Engine::Node> TargetTransform;
};

class RequestSettingsStateEvent : public AnonymousControllerEvent {
 public:
  RequestSettingsStateEvent(Engine::Link<Engine::Node> target, bool isActiveSignInButtons)
      : TargetTransform(target), IsActiveSignInButtons(isActiveSignInButtons) {}
  Engine::Link<Engine::Node> TargetTransform;
  bool IsActiveSignInButtons;
};

class RequestSoundSettingsStateEvent : public AnonymousControllerEvent {
 public:
  explicit RequestSoundSettingsStateEvent(Engine::Link<Engine::Node> target) : TargetTransform(target) {}
  Engine::Link<Engine::Node> TargetTransform;
};

/// The menu within a screen; its quit button leads out of that screen.
class RequestMenuStateEvent : public AnonymousControllerEvent {
 public:
  static RequestMenuStateEvent DefaultMenuRequest(Engine::Link<Engine::Node> target) { return {target, false, {}}; }
  static RequestMenuStateEvent QuitFromApplicationRequest(Engine::Link<Engine::Node> target) {
    return {target, true, {"MenuPopup/QuitApp", "CommonTerms"}};
  }
  static RequestMenuStateEvent QuitFromLevelRequest(Engine::Link<Engine::Node> target) {
    return {target, true, {"MenuPopup/QuitLevel", "CommonTerms"}};
  }
  static RequestMenuStateEvent QuitFromGladeMenuRequest(Engine::Link<Engine::Node> target) {
    return {target, true, {"ToFarm", "GoldenGlade"}};
  }

  Engine::Link<Engine::Node> TargetTransform;
  bool NeedQuitButton;
  LocalizationConstantData QuitButtonTextKey;

 private:
  RequestMenuStateEvent(Engine::Link<Engine::Node> target, bool needQuitButton, LocalizationConstantData text)
      : TargetTransform(target), NeedQuitButton(needQuitButton), QuitButtonTextKey(std::move(text)) {}
};

/// The moments at which the server may make a personal offer, by its numbers.
enum class PersonalOfferTrigger {
  Undefined = 0,
  Login = 3,
  OutOfCreditsOnLevelStart,
  UserClosedPaymentPage,
  OutOfCreditsOnPurchaseBooster,
  BackToLobby,
  SecondLogin,
  UpSellPO = 29,
};

/// The store, and where its state goes afterwards; without a value it goes back.
class RequestStoreStateEvent : public AnonymousControllerEvent {
 public:
  RequestStoreStateEvent(PurchaseSourceType source, Engine::Link<Engine::Node> target,
                         StackInstruction backAfterClose = {}, StackInstruction backAfterSuccess = {})
      : TargetTransform(target),
        PurchaseSourceType(source),
        BackAfterClose(std::move(backAfterClose)),
        BackAfterSuccess(std::move(backAfterSuccess)) {}
  Engine::Link<Engine::Node> TargetTransform;
  Common::PurchaseSourceType PurchaseSourceType;  ///< the screen and button that opened it
  StackInstruction BackAfterClose, BackAfterSuccess;
  PersonalOfferTrigger PersonalOfferTriggerBeforeOpen = PersonalOfferTrigger::Undefined;

  /// A personal offer for the trigger may come before the store. Bought or not, the store then goes to `backAfter`.
  static RequestStoreStateEvent WithPersonalOfferPreview(Common::PurchaseSourceType source,
                                                         Engine::Link<Engine::Node> target,
                                                         PersonalOfferTrigger trigger,
                                                         StackInstruction backAfter = {}) {
    RequestStoreStateEvent request(source, target, backAfter, backAfter);
    request.PersonalOfferTriggerBeforeOpen = trigger;
    return request;
  }
};

/// A loader over the screen until the task has ended; what the task says decides where to go.
class RequestLoaderStateEvent : public AnonymousControllerEvent {
 public:
  RequestLoaderStateEvent(StackEntry controllerAfterComplete, StackInstruction controllerAfterError,
                          SharedTask<bool> waitingTask, Common::LoaderType loaderType)
      : LoaderType(std::move(loaderType)),
        WaitingTask(std::move(waitingTask)),
        ControllerAfterComplete(std::move(controllerAfterComplete)),
        ControllerAfterError(std::move(controllerAfterError)) {}
  Common::LoaderType LoaderType;
  SharedTask<bool> WaitingTask;
  StackEntry ControllerAfterComplete;
  StackInstruction ControllerAfterError;
};

/// A download of items of the kind T, with its progress on the screen.
template <class T>
struct RequestAssetDownloadStateEventData {
  Engine::Link<Engine::Node> TargetTransform;
  StackInstruction StateAfterClose, StateAfterSuccess;
  std::vector<T> DownloadData;
  int MaxPackages = 0;  ///< as many as the view counts up to
};
template <class T>
using RequestAssetDownloadStateEvent = ControllerEventWith<RequestAssetDownloadStateEventData<T>>;

/// Asks the state that receives it to end with this instruction.
class ChangeStateEvent : public AnonymousControllerEvent {
 public:
  explicit ChangeStateEvent(StackInstruction instruction) : StackedControllerInfo(std::move(instruction)) {}
  StackInstruction StackedControllerInfo;
};

/// Asks the map's root state to begin anew with the signing in.
class MainGameSessionRestartEvent : public AnonymousControllerEvent {};

}  // namespace Common
