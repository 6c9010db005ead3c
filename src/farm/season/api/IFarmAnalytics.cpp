/*
 * Gives the popup's fields the keys under which they are described; "total_task" is singular
 * although the field is TotalTasks.
 */
#include "farm/season/api/IFarmAnalytics.h"

#include "base/Fields.h"

void Features::Farm::FarmAnalyticRewardChapterPopupData::Describe(Fields<FarmAnalyticRewardChapterPopupData>& f) {
  f("chapter_id", &FarmAnalyticRewardChapterPopupData::ChapterId);
  f("total_task", &FarmAnalyticRewardChapterPopupData::TotalTasks);
  f("rewards", &FarmAnalyticRewardChapterPopupData::Rewards);
}
