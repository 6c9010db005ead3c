#pragma once
#include "farm/season/api/FarmProgress.h"

namespace Features::HallOfFarms {

using SeasonHistory = std::vector<Farm::FarmSeasonHistoryData>;

/// Which book is open and at which pages. It never changes: a move makes a new one.
class HallOfFarmsSeasonInfo {
 public:
  static constexpr int FirstChapterForNotCurrentSeasonBook = 1;
  static constexpr int DefaultChapterCount = 20;  ///< of a season of which nothing is known

  /// None when the player has neither a running season nor a past one. Without a running season the book of the newest
  /// past one is opened.
  static std::optional<HallOfFarmsSeasonInfo> Create(const Farm::SeasonProgress* progress, SeasonHistory history);

  HallOfFarmsSeasonInfo CreateNewForSeason(int seasonId) const;
  HallOfFarmsSeasonInfo WithNextTwoChapters() const;
  HallOfFarmsSeasonInfo WithPreviousTwoChapters() const;

  /// The history of the season whose book is open.
  const Farm::FarmSeasonHistoryData* CurrentSeasonInfo() const { return HistoryOf(SelectedSeasonId); }
  const Farm::FarmSeasonHistoryData* HistoryOf(int seasonId) const;
  /// The running season and all past ones.
  bool IsKnown(int seasonId) const { return seasonId == CurrentSeasonId || HistoryOf(seasonId); }
  /// The books beside the open one, in the order of their ids.
  std::vector<int> GetOtherSeasonIds() const;
  int GetChaptersCount(int seasonId) const;
  /// The odd one lies on the left.
  std::pair<int, int> GetChaptersPair() const;

  bool IsFirstBookShow = true;         ///< the hall has just been opened
  std::optional<int> CurrentSeasonId;  ///< the running season
  int CurrentChapterId = 0, CurrentChaptersCount = 0;
  int SelectedSeasonId = 0, PreviouslySelectedSeasonId = 0;
  int SelectedChapterId = 1;
  SeasonHistory SeasonsHistory;

 private:
  HallOfFarmsSeasonInfo At(int chapterId) const;
};

}  // namespace Features::HallOfFarms
