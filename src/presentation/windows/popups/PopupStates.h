#pragma once
#include "framework/states/State.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/popups/StockPopup.h"

namespace Common {

/// Shows the stock popup for its payload and ends with where the pressed button leads, or goes back.
template <class T>
class BasePopupState : public State<T> {
 public:
  explicit BasePopupState(Ref<IAssetProvider> assetProvider)
      : _popup(std::make_shared<StockPopup>(std::move(assetProvider))) {}

  void OnBackKeyPressed() override {
    OnCloseButtonClick();
    this->GoToPreviousState();
  }

 protected:
  Task<> OnInitialize(T args, CancellationToken token) override {
    _buttonConfigurations = args.ButtonConfigurations;
    _closeButtonConfiguration = args.CloseButtonConfiguration;
    this->Subscriptions().Attach(_popup->ButtonClicked.Subscribe(this, [this](int index) { OnButtonClick(index); }));
    this->Subscriptions().Attach(_popup->CloseClicked.Subscribe(this, [this] {
      OnCloseButtonClick();
      Follow(_closeButtonConfiguration);
    }));
    return _popup->Open(args, std::move(token));
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) override {
    return ShowAndWait(_popup, this->Answer, std::move(token));
  }
  Task<> OnStop(bool isForced) override {
    _popup->Close(isForced).Forget();  // the next state doesn't wait for the motion
    return {};
  }
  void OnDispose() override { _popup->Close(true).Forget(); }

  /// Called before it goes back or to where the request says.
  virtual void OnCloseButtonClick() {}
  virtual void OnButtonClick(int index) {
    if (index < int(_buttonConfigurations.size())) Follow(_buttonConfigurations[size_t(index)].ControllerInfo);
  }

 private:
  void Follow(const StackInstruction& instruction) {
    this->Complete(instruction.HasValue() ? instruction : this->GoBack());
  }

  Ref<StockPopup> _popup;
  std::vector<PopupButtonConfiguration> _buttonConfigurations;
  StackInstruction _closeButtonConfiguration;
};

/// The motion first, then the answer; one given meanwhile counts.
Task<StackInstruction> ShowAndWait(Ref<StockPopup> popup, StateAnswer answer, CancellationToken token);

class GenericPopupState : public BasePopupState<GenericPopupRequest> {
  using BasePopupState::BasePopupState;
};
class GenericPopupStateWithBackground : public GenericPopupState, public UseBackgroundAttribute {
  using GenericPopupState::GenericPopupState;
};
class MasterLeaguesInfoPopupState : public GenericPopupState, public UseBackgroundAttribute {
  using GenericPopupState::GenericPopupState;
};
class FacebookReconnectGenericPopupState : public BasePopupState<FacebookReconnectGenericPopupRequest>,
                                           public UseBackgroundAttribute {
  using BasePopupState::BasePopupState;
};
class PowerUpGenericPopupState : public BasePopupState<PowerUpGenericPopupRequest>, public UseBackgroundAttribute {
  using BasePopupState::BasePopupState;
};
class QuitGameGenericPopupState : public BasePopupState<QuitGameGenericPopupRequest> {
  using BasePopupState::BasePopupState;
};

/// Its button is the only way out.
class CodeBreakerEndGenericPopupState : public BasePopupState<CodeBreakerEndGenericPopupRequest>,
                                        public UseBackgroundAttribute {
 public:
  using BasePopupState::BasePopupState;
  void OnBackKeyPressed() override {}
};

/// Its button opens the game's page in the store. Nothing closes it.
class ForceUpdateGenericPopupState : public BasePopupState<ForceUpdateGenericPopupRequest>,
                                     public UseBackgroundAttribute {
 public:
  using BasePopupState::BasePopupState;
  void OnBackKeyPressed() override {}

 protected:
  void OnButtonClick(int index) override;
};

class TutorialGenericPopupState : public BasePopupState<TutorialGenericPopupRequest>, public UseBackgroundAttribute {
 public:
  using BasePopupState::BasePopupState;

 protected:
  Task<> OnInitialize(TutorialGenericPopupRequest args, CancellationToken token) override;
  void OnButtonClick(int index) override;
  void OnCloseButtonClick() override;

 private:
  std::function<void()> _buttonActions[3], _closeButtonAction;
};

/// Tells its machine's subtree that something begins and waits until it hears that it has ended.
template <class TStartEvent, class TEndEvent>
class WaitForBaseState : public State<TStartEvent> {
 protected:
  Task<> OnInitialize(TStartEvent startEvent, CancellationToken) override {
    this->BubbleEvent(StateMirrorEvent(*this, std::move(startEvent)));
    return {};
  }
  bool HandleEvent(const ControllerEvent& event) override {
    if (!event.As<TEndEvent>()) return State<TStartEvent>::HandleEvent(event);
    this->GoToPreviousState();
    return true;
  }
};

}  // namespace Common
