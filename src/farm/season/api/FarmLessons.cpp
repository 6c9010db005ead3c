#include "farm/season/api/FarmLessons.h"

#include "common/player/records/TutorialRecords.h"

namespace Features::Farm {

bool* FarmLessonFlags::FlagOf(FarmLesson lesson, Common::ITutorialDataPart& tutorials) {
  auto& flags = tutorials.TutorialFlags->Farm;
  if (!flags) return nullptr;
  auto& harvest = flags->DailyHarvest;
  switch (lesson) {
    case FarmLesson::LobbyBadge: return &flags->LobbyBadgeComplete;
    case FarmLesson::IntroPopup: return &flags->IntroPopupComplete;
    case FarmLesson::FirstTask: return &flags->FirstTaskComplete;
    case FarmLesson::ProgressBar: return &flags->ProgressBarComplete;
    case FarmLesson::MeetTheGems: return &flags->MeetTheGemsComplete;
    case FarmLesson::SecondTask: return &flags->SecondTaskComplete;
    case FarmLesson::FinalPrize: return &flags->BigPrizeComplete;
    case FarmLesson::DailyHarvestChapterIntro: return harvest ? &harvest->DailyHarvestIntroPopupComplete : nullptr;
    case FarmLesson::DailyHarvestChapterReward: return harvest ? &harvest->DailyHarvestGiftBoxPopupComplete : nullptr;
  }
  return nullptr;
}

bool FarmLessonFlags::IsDue(FarmLesson lesson) const {
  auto* isShown = FlagOf(lesson, *_tutorials->Get());
  return isShown && !*isShown;
}

void FarmLessonFlags::Finish(FarmLesson lesson) {
  if (IsDue(lesson)) Update(*_tutorials, [=](auto& tutorials) { *FlagOf(lesson, tutorials) = true; });
}

}  // namespace Features::Farm
