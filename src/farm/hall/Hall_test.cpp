#include <doctest/doctest.h>

#include "farm/hall/data/HallOfFarmsSeasonInfo.h"

using namespace Features::HallOfFarms;

static SeasonHistory PastSeasons(std::initializer_list<int> ids, int chapters) {
  SeasonHistory seasons;
  for (int id : ids) {
    auto& season = seasons.emplace_back();
    season.SeasonId = id;
    season.ChaptersCount = chapters;
  }
  return seasons;
}

static HallOfFarmsSeasonInfo OpenAt(int season, int chapter, SeasonHistory history) {
  Features::Farm::SeasonProgress progress;
  progress.SeasonId = season;
  progress.CurrentChapter = std::make_shared<Common::FarmChapterData>();
  progress.CurrentChapter->ChapterId = chapter;
  return *HallOfFarmsSeasonInfo::Create(&progress, std::move(history));
}

TEST_CASE("pages turn in pairs and stop at the ends of the season") {
  struct Row {
    int Chapters, Selected;
    std::pair<int, int> Shown;
    int Next, Previous;
  };
  for (auto& row : {Row{20, 1, {1, 2}, 3, 1}, Row{20, 6, {5, 6}, 8, 4}, Row{20, 19, {19, 20}, 20, 17},
                    Row{20, 2, {1, 2}, 4, 1}, Row{7, 5, {5, 6}, 7, 3}}) {
    CAPTURE(row.Selected);
    auto info = OpenAt(1, row.Selected, PastSeasons({1}, row.Chapters));
    CHECK(info.GetChaptersPair() == row.Shown);
    CHECK(info.WithNextTwoChapters().SelectedChapterId == row.Next);
    CHECK(info.WithPreviousTwoChapters().SelectedChapterId == row.Previous);
  }
  CHECK(OpenAt(9, 19, {}).WithNextTwoChapters().SelectedChapterId == 21);
}

TEST_CASE("the running season opens at its chapter, a past one at its first") {
  auto open = OpenAt(5, 4, PastSeasons({1, 2, 3, 5}, 10));
  CHECK(open.GetOtherSeasonIds() == std::vector{1, 2, 3});
  auto second = open.CreateNewForSeason(2);
  CHECK(second.GetOtherSeasonIds() == std::vector{1, 3, 5});
  CHECK(second.SelectedChapterId == 1);
  CHECK(second.PreviouslySelectedSeasonId == 5);
  CHECK(second.CreateNewForSeason(5).SelectedChapterId == 4);
  CHECK(OpenAt(5, 0, {}).SelectedChapterId == 1);
}

TEST_CASE("without a running season the newest past one is opened") {
  auto info = HallOfFarmsSeasonInfo::Create(nullptr, PastSeasons({2, 7, 3}, 5));
  CHECK(info->SelectedSeasonId == 7);
  CHECK(info->GetOtherSeasonIds() == std::vector{2, 3});
  CHECK_FALSE(HallOfFarmsSeasonInfo::Create(nullptr, {}));
}
