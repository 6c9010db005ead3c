/*
 * Picks the states that follow the end of a level out of a table of steps. EndingOf reduces the
 * finish event to one ending, LevelEndChain asks the steps whose row has that ending for their
 * states and stacks them, and the two popup steps are bound into the same table. Which step serves
 * which ending is thus decided by the rows, not by the code here.
 */
#include "playfield/flow/LevelEndChain.h"

#include "presentation/localization/Terms.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::Playfield {

// The type goes before IsWon: a Bomb finish gives LevelEnding::Bomb even if IsWon is set, while a
// Default one is decided by the flag.
unsigned EndingOf(const FinishPlayfieldEvent& finish) {
  switch (finish.TypeFinish) {
    case Common::FinishType::Bomb: return LevelEnding::Bomb;
    case Common::FinishType::CodeBreaker: return LevelEnding::CodeBreaker;
    case Common::FinishType::Default: break;
  }
  return finish.IsWon ? LevelEnding::Won : LevelEnding::Lost;
}

StackInstruction LevelEndChain(const Joined<LevelEndSteps>& steps, unsigned ending,
                               const FinishPlayfieldEvent& finish) {
  StackInstruction chain;
  for (auto& step : steps | std::views::reverse) {  // the state that is pushed last runs first
    // Endings is a set of bits, so a row can serve several endings. If A, B and C are bound and B
    // lacks this one, Many holds C, A and the player sees A first.
    if (step.Row().Endings & ending) chain.Many.push_back(step.Create()->Enter(finish));
  }
  return chain;
}

namespace {
class BombPopupStep : public ILevelEndStep {
 public:
  BombPopupStep(Factory<Common::GenericPopupStateWithBackground> popup, Ref<Common::IBackgroundCanvasViewModel> canvas)
      : _popup(std::move(popup)), _canvas(std::move(canvas)) {}
  StackEntry Enter(const FinishPlayfieldEvent&) const override {
    namespace Texts = Common::Localization::Playfield;
    return StateMachineTools::GoTo(_popup).WithPayload(Common::GenericPopupRequest::GetBombEndPopupRequest(
        _canvas->BackgroundCanvasTransform(), Common::GetTranslation(Texts::BombPopup_Title),
        Common::GetTranslation(Texts::BombPopup_Description)));
  }

 private:
  Factory<Common::GenericPopupStateWithBackground> _popup;
  Ref<Common::IBackgroundCanvasViewModel> _canvas;
};

class CodeBreakerPopupStep : public ILevelEndStep {
 public:
  CodeBreakerPopupStep(Factory<Common::CodeBreakerEndGenericPopupState> popup,
                       Ref<Common::IBackgroundCanvasViewModel> canvas)
      : _popup(std::move(popup)), _canvas(std::move(canvas)) {}
  StackEntry Enter(const FinishPlayfieldEvent&) const override {
    namespace Texts = Common::Localization::Playfield;
    // With GoBack as its end action the popup just closes, and the chain goes on with the state
    // beneath.
    return StateMachineTools::GoTo(_popup).WithPayload(
        Common::CodeBreakerEndGenericPopupRequest::GetCodeBreakerEndPopupRequest(
            _canvas->BackgroundCanvasTransform(), Common::GetTranslation(Texts::CodeBreakerPopup_Title),
            Common::GetTranslation(Texts::CodeBreakerPopup_Description), StateMachineTools::GoBack()));
  }

 private:
  Factory<Common::CodeBreakerEndGenericPopupState> _popup;
  Ref<Common::IBackgroundCanvasViewModel> _canvas;
};
}  // namespace

void InstallLevelEndPopups(Container& container) {
  container.Bind<BombPopupStep>().Transient().Joins<LevelEndSteps>("BombPopup");
  container.Bind<CodeBreakerPopupStep>().Transient().Joins<LevelEndSteps>("CodeBreakerPopup");
}

}  // namespace Features::Playfield
