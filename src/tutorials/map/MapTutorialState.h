#pragma once
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/level-start/api/PlayerInventoryState.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/windows/popups/PopupStates.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/map/api/MapLessonsSwitch.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Common::Tutorial {

/// Runs the due steps of MapTutorials until one leads to a request, and answers that. It runs anew when the state that
/// it has opened goes back; with no step left it goes back itself.
class MapTutorialState : public State<Ref<MapContext>> {
 public:
  struct Needs {
    Joined<MapTutorials> Steps;
    Joined<MapTutorialAnswers> Answers;
    Ref<MapLessonsSwitch> Lessons;
    Ref<TutorialCanvas> Overlay;
    Ref<Features::Map::Views::MapCanvas> Canvas;
    Ref<Features::Harvest::IHarvestTimerController> HarvestTimer;
    Factory<Features::LevelProposal::LevelProposalChoiceState> Proposal;
    Factory<Features::PlayerInventory::PlayerInventoryState> Inventory;
    Factory<Features::Harvest::HarvestCollectState> HarvestCollect;
    Factory<Features::Harvest::HarvestPopupState> HarvestPopup;
    Factory<TutorialGenericPopupState> Popup;
  };
  explicit MapTutorialState(Needs needs) : _use(std::move(needs)), _answers(*this, Answer, _use.Answers.CreateAll()) {}

 protected:
  Task<> OnInitialize(Ref<MapContext> mapContext, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  /// Takes it from the list; none when no step is due.
  Ref<MapTutorialStep> GetNextFirstEnabledTutorial();
  StackInstruction AnswerTo(const ControllerEvent& event);

  Needs _use;
  Features::Hub::HubParts _answers;
  Ref<MapContext> _mapContext;
  std::vector<Ref<MapTutorialStep>> _tutorialControllers;  // still to be tried
};

}  // namespace Common::Tutorial
