/*
 * Declares the state that owns the popup from its opening to its answer. The framework's three
 * overrides prepare, run and stop it, and the private methods serve the running part. The opening
 * is shared with the inner states, so what one of them changes there is seen by the others and by
 * this state.
 */
#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "events/narrative/lessons/NarrativePopupTutorial.h"
#include "events/narrative/popup/NarrativeCollectState.h"
#include "events/narrative/popup/NarrativeCoreState.h"
#include "events/narrative/puzzle/NarrativePuzzleSetupController.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/background/BackgroundControllers.h"

namespace Features::Narrative {

// Adds nothing to its base but a type of its own, by which its factory can be told from those of
// other machines.
class NarrativeStateMachine : public Common::InternalStateMachine {
 public:
  using InternalStateMachine::InternalStateMachine;
};

/// Puts the popup over the map and runs the inner machine: the lesson, the waiting pieces, then the buttons. The
/// machine's last instruction is this state's answer.
class NarrativeRootStateImplementation : public NarrativeRootState, public Common::OpensViews {
 public:
  // Gathered in a struct so that the constructor takes one argument. The factories create a state
  // or controller at need, the references are to shared services.
  struct Needs {
    Factory<NarrativeStateMachine> Machine;
    Factory<NarrativeCoreState> Core;
    Factory<NarrativeCollectState> Collect;
    Factory<NarrativeTutorialsState> Tutorials;
    Factory<NarrativePuzzleSetupController> PuzzleSetup;
    Factory<Common::BackgroundAtCustomPlaceController> Background;
    Ref<Common::ITickerProvider> Ticker;
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<NarrativeConfigDataProvider> Configs;
    Ref<NarrativeEventDataProvider> Event;
    Ref<NarrativeStateProvider> Feature;
    Ref<SubNarrativeAnalytics> Impressions;
  };
  explicit NarrativeRootStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(NarrativeStatePayload request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Task<> RunStateMachine(CancellationToken token);
  Task<> SetBackgroundVisible(bool isVisible, CancellationToken token);
  void SetPopupTitle() const;
  void UpdateTimer(bool isAnimated) const;

  Needs _use;
  // Exists from the start, but its configuration, popup and puzzle are empty until OnInitialize
  // has set them.
  Ref<NarrativeOpening> _opening = std::make_shared<NarrativeOpening>();
  // Null while no background is shown; SetBackgroundVisible relies on this.
  Ref<Common::BackgroundAtCustomPlaceController> _background;
  Ref<Common::ITimeFormatConverter> _timeFormatConverter =
      std::make_shared<Common::TimeFormatConverterWithZeros>(NarrativeConstants::RedTimerThresholdSeconds - 1);
};

}  // namespace Features::Narrative
