#pragma once
#include "presentation/windows/menu/MenuState.h"

namespace Features::Hub {

/// Ends the application.
class QuitState : public State<> {
 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
};

/// The question over the dark, like every other popup of the map.
class QuitQuestionState : public Common::QuitGameGenericPopupState, public Common::UseBackgroundAttribute {
  using QuitGameGenericPopupState::QuitGameGenericPopupState;
};

class QuitQuestion : public Object {
 public:
  QuitQuestion(Factory<QuitQuestionState> popup, Factory<QuitState> quit)
      : _popup(std::move(popup)), _quit(std::move(quit)) {}
  /// The popup that asks whether to leave the game.
  StackEntry Ask(Engine::Link<Engine::Node> parent) const;

 private:
  Factory<QuitQuestionState> _popup;
  Factory<QuitState> _quit;
};

class MapMenuState : public Common::MenuState {
 public:
  MapMenuState(MenuNeeds menu, Ref<QuitQuestion> quit) : MenuState(std::move(menu)), _quit(std::move(quit)) {}

 protected:
  Common::PurchaseSourceType PurchaseSourceType() const override;
  StackInstruction ShopBackAfterSuccess() override;
  Common::RequestSettingsStateEvent RequestSettingsStateEvent() const override { return {TargetTransform(), true}; }
  void OpenQuitMenu() override { Complete(_quit->Ask(TargetTransform())); }

 private:
  Ref<QuitQuestion> _quit;
};

}  // namespace Features::Hub
