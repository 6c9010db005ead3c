#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/InputField.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "session/compliance/gates/AgeGate.h"
#include "session/compliance/gates/BarredStates.h"

namespace Features::Compliance {

/// Moves up while the keyboard is open.
class AgeGatePopupView : public Common::UIWindow {
 public:
  Event<const std::string&> AgeValueChanged;
  Event<const std::string&> AgeConfirmed;  ///< by the button or the keyboard

  void SetConfirmButtonInteractable(bool isInteractable);
  static void Describe(Fields<AgeGatePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _confirmButton;
  Engine::Link<Engine::InputField> _inputField;
  Engine::Link<Engine::Node> _confirmButtonActiveText, _confirmButtonInactiveText;
  std::vector<Subscription> _subscriptions;
};

/// Asks the age, then waits behind a loader for the verdict. Nothing else closes it.
class AgeGatePopupState : public Common::WindowState<AgeGatePopupView>, public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Ref<Common::IOverlayCanvas> Canvas;
    Ref<AgeGateUserInfoProvider> Age;
    Ref<AgeGateLoginResponseHandler> Verdict;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Factory<Common::LoaderState> Loader;
    Factory<TooYoungPopupState> TooYoung;
  };
  explicit AgeGatePopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override { return {}; }

 private:
  void OnConfirmed(const std::string& text);

  Needs _use;
};

class AgeQuestionControllerImplementation : public AgeQuestionController {
 public:
  AgeQuestionControllerImplementation(Factory<Common::BackgroundController> background,
                                      Factory<AgeGatePopupState> question)
      : _background(std::move(background)), _question(std::move(question)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    co_await Children().Run(_background, {}, {.Token = token});
    co_await Children().RunToDispose(_question, {}, {.Token = token});
  }

 private:
  Factory<Common::BackgroundController> _background;
  Factory<AgeGatePopupState> _question;
};

/// Stands in the map's chain: leads to the question while the login waits for the age, or else stops a player who is
/// too young.
class AgeGateState : public State<> {
 public:
  struct Needs {
    Ref<AgeGateUserInfoProvider> Age;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Factory<AgeGatePopupState> Question;
    Factory<TooYoungPopupState> TooYoung;
  };
  explicit AgeGateState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Features::Compliance
