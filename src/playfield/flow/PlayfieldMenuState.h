/*
 * Adapts the general menu by overriding the points where a level differs, and keeps factories for
 * the two states it can lead to.
 */
#pragma once
#include "presentation/windows/menu/MenuState.h"

namespace Features::Playfield {
class CorePlayfieldState;
class QuestionToExitFromPlayfieldState;

class PlayfieldMenuState : public Common::MenuState {
 public:
  PlayfieldMenuState(MenuNeeds menu, Factory<QuestionToExitFromPlayfieldState> question,
                     Factory<CorePlayfieldState> core)
      : MenuState(std::move(menu)), _questionState(std::move(question)), _coreState(std::move(core)) {}

 protected:
  Common::PurchaseSourceType PurchaseSourceType() const override;
  StackInstruction ShopBackAfterSuccess() override;
  Common::RequestSettingsStateEvent RequestSettingsStateEvent() const override;
  void OpenQuitMenu() override;

 private:
  Factory<QuestionToExitFromPlayfieldState> _questionState;
  Factory<CorePlayfieldState> _coreState;
};

}  // namespace Features::Playfield
