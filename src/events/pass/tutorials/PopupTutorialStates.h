#pragma once

#include "common/finance/FinanceProcessor.h"
#include "common/player/records/TutorialRecords.h"
#include "events/pass/popup/MilestonesRewardsPopupController.h"
#include "presentation/localization/Term.h"
#include "tutorials/core/LaidOutPrompt.h"

// The lessons inside the missions popup. One that is cut short comes again; what it has granted stays.

namespace Features::Missions {

class PopupTutorialState : public InnerState<> {
 public:
  struct LessonNeeds {
    PopupNeeds Popup;
    Common::Tutorial::PromptNeeds Prompts;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Factory<MilestonesRewardsPopupController> RewardsPopup;
  };
  explicit PopupTutorialState(LessonNeeds needs) : InnerState(needs.Popup), _lesson(std::move(needs)) {}

 protected:
  Task<> PromptUntilTapped(Engine::Link<Engine::Node> target, Common::Tutorial::PromptLayout layout,
                           Common::Localization::Term text, CancellationToken token);
  Task<> CollectRewards(MilestonesRewardsPopupRequest request, CancellationToken token);
  void SetFlag(bool Common::TutorialFlags::* flag) const;

  LessonNeeds _lesson;
};

/// Gives the points for the first milestone away, has its reward collected, and presents the missions.
class MissionsPopupFarmerPassTutorialState : public PopupTutorialState {
 public:
  MissionsPopupFarmerPassTutorialState(LessonNeeds lesson, Ref<Common::IFinanceProcessor> finance,
                                       Factory<MissionsPopupProgressState> progress)
      : PopupTutorialState(std::move(lesson)), _finance(std::move(finance)), _progress(std::move(progress)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> ProcessTutorialMissionPointsRewards(int amount, CancellationToken token);
  Task<> ProcessCompletedMilestones(CancellationToken token);

  Ref<Common::IFinanceProcessor> _finance;
  Factory<MissionsPopupProgressState> _progress;
};

/// Presents the premium side and the golden ticket.
class MissionsPopupFarmerPremiumPassTutorialState : public PopupTutorialState {
 public:
  MissionsPopupFarmerPremiumPassTutorialState(LessonNeeds lesson, Factory<MissionsPopupProgressState> progress)
      : PopupTutorialState(std::move(lesson)), _progress(std::move(progress)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Factory<MissionsPopupProgressState> _progress;
};

/// Opens the premium reward of the first milestone, as a taste.
class MissionsPopupPremiumMilestoneTutorialState : public PopupTutorialState {
 public:
  MissionsPopupPremiumMilestoneTutorialState(LessonNeeds lesson, Factory<MissionsPopupMilestonesListState> list)
      : PopupTutorialState(std::move(lesson)), _list(std::move(list)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> GuideToReward(CancellationToken token);
  Factory<MissionsPopupMilestonesListState> _list;
};

}  // namespace Features::Missions
