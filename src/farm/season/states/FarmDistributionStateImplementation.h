#pragma once
#include "farm/season/states/FarmChapterRewardState.h"
#include "farm/season/states/FarmChapterTaskChooseSkinState.h"
#include "farm/season/states/FarmRecompletionPopupState.h"
#include "farm/season/states/FarmSeasonEndPopupState.h"
#include "farm/season/states/FarmTutorialStates.h"

namespace Features::Farm {

/// Shows nothing and waits for nothing: it reads the stored season and says what is due.
class FarmDistributionStateImplementation : public FarmDistributionState {
 public:
  struct Needs {
    Ref<SeasonProgressRepository> Stored;
    Ref<Common::IRepository<FarmEndChapterRewardData>> Reward;
    Ref<IFarmChaptersViewModel> Chapters;
    Ref<FarmTutorialStateStackBuilder> Lessons;
    Joined<FarmStates> Others;
    Factory<FarmChapterTaskChooseSkinState> ChooseSkin;
    Factory<FarmChapterRewardState> ChapterReward;
    Factory<FarmSeasonEndPopupState> SeasonEnd;
    Factory<FarmRecompletionPopupState> Recompletion;
    Factory<FarmTutorialFinalPrizeState> FinalPrize;
    Factory<FarmIntroPopupState> Intro;
    Factory<FarmIdleState> Idle;
  };
  explicit FarmDistributionStateImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken) override { co_return Decide(); }
  StackInstruction Decide();
  StackInstruction EndOfChapter();

  Needs _use;
};

}  // namespace Features::Farm
