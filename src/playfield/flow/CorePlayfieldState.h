#pragma once
#include "playfield/flow/WaitingStates.h"
#include "base/Container.h"
#include "common/finance/meters/CreditsMeterView.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/requests/LevelListener.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Playfield {
class LoseFinishPlayfieldState;
class PlayfieldMenuState;
class QuestionToExitFromPlayfieldState;
class WinFinishPlayfieldState;

/// The ways from a level to its end. Each is run from its first state to its last.
class LevelEndSteps : public Object {
 public:
  LevelEndSteps(Factory<WaitForAllAnimationEndState> animations, Factory<WaitForAfterGamePlayfieldState> afterGame,
                Factory<WaitForExplodePlayfieldState> explosion, Factory<WaitForPiggyLevelEndAnimationState> piggy,
                Factory<WaitForWinStreakLevelEndAnimationState> winStreak,
                Factory<WaitForPlayfieldFadeAnimationState> fade, Factory<WinFinishPlayfieldState> win,
                Factory<LoseFinishPlayfieldState> lose, Factory<Common::GenericPopupStateWithBackground> popup,
                Factory<Common::CodeBreakerEndGenericPopupState> codeBreakerPopup,
                Ref<Common::IBackgroundCanvasViewModel> background)
      : _animations(std::move(animations)),
        _afterGame(std::move(afterGame)),
        _explosion(std::move(explosion)),
        _piggy(std::move(piggy)),
        _winStreak(std::move(winStreak)),
        _fade(std::move(fade)),
        _win(std::move(win)),
        _lose(std::move(lose)),
        _popup(std::move(popup)),
        _codeBreakerPopup(std::move(codeBreakerPopup)),
        _background(std::move(background)) {}

  StackInstruction For(const FinishPlayfieldEvent& finish) const;
  /// After the player has given the level up.
  StackInstruction Abandoned(const FinishPlayfieldEvent& finish) const;

 private:
  StackInstruction Won(const FinishPlayfieldEvent& finish) const;
  StackInstruction Lost(const FinishPlayfieldEvent& finish) const;
  StackInstruction LostByBomb(const FinishPlayfieldEvent& finish) const;
  StackInstruction LostByCodeBreaker(const FinishPlayfieldEvent& finish) const;

  Factory<WaitForAllAnimationEndState> _animations;
  Factory<WaitForAfterGamePlayfieldState> _afterGame;
  Factory<WaitForExplodePlayfieldState> _explosion;
  Factory<WaitForPiggyLevelEndAnimationState> _piggy;
  Factory<WaitForWinStreakLevelEndAnimationState> _winStreak;
  Factory<WaitForPlayfieldFadeAnimationState> _fade;
  Factory<WinFinishPlayfieldState> _win;
  Factory<LoseFinishPlayfieldState> _lose;
  Factory<Common::GenericPopupStateWithBackground> _popup;
  Factory<Common::CodeBreakerEndGenericPopupState> _codeBreakerPopup;
  Ref<Common::IBackgroundCanvasViewModel> _background;
};

/// Runs while the player plays.
class CorePlayfieldState : public State<> {
 public:
  CorePlayfieldState(Ref<Views::PlayfieldCanvas> canvas, Ref<LevelEndSteps> endSteps, Factory<PlayfieldMenuState> menu,
                     Factory<QuestionToExitFromPlayfieldState> question, Factory<Common::GenericPopupState> popup,
                     Factory<Common::StoreRootState> store, Many<ILevelListener> listeners,
                     Ref<Common::CreditsMeterViewModel> creditsMeter,
                     Ref<Common::IBackgroundCanvasViewModel> background,
                     Ref<Common::IRepository<Common::ICropDataPart>> crops)
      : _playfieldCanvas(std::move(canvas)),
        _endSteps(std::move(endSteps)),
        _menuState(std::move(menu)),
        _questionState(std::move(question)),
        _popupState(std::move(popup)),
        _storeState(std::move(store)),
        _listeners(std::move(listeners)),
        _creditsMeter(std::move(creditsMeter)),
        _background(std::move(background)),
        _crops(std::move(crops)) {}
  void OnBackKeyPressed() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  void OnFinishPlayfieldRequestAction();
  void OpenMenu();
  void OnCreditsClicked();
  void OnStreakMeterClick();
  void OpenQuitLevelMenu();
  bool IsFirstLevelCompleted() const;

  Ref<Views::PlayfieldCanvas> _playfieldCanvas;
  Ref<LevelEndSteps> _endSteps;
  Factory<PlayfieldMenuState> _menuState;
  Factory<QuestionToExitFromPlayfieldState> _questionState;
  Factory<Common::GenericPopupState> _popupState;
  Factory<Common::StoreRootState> _storeState;
  Many<ILevelListener> _listeners;
  Ref<Common::CreditsMeterViewModel> _creditsMeter;
  Ref<Common::IBackgroundCanvasViewModel> _background;
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
};

}  // namespace Features::Playfield
