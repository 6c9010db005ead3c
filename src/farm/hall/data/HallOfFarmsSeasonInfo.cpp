#include "farm/hall/data/HallOfFarmsSeasonInfo.h"

#include <algorithm>
#include <set>

namespace Features::HallOfFarms {

std::optional<HallOfFarmsSeasonInfo> HallOfFarmsSeasonInfo::Create(const Farm::SeasonProgress* progress,
                                                                   SeasonHistory history) {
  HallOfFarmsSeasonInfo info;
  info.SeasonsHistory = std::move(history);
  if (progress) {
    info.CurrentSeasonId = info.SelectedSeasonId = progress->SeasonId;
    info.CurrentChapterId = progress->CurrentChapter ? progress->CurrentChapter->ChapterId : 0;
    info.CurrentChaptersCount = progress->ChaptersCount;
    info.SelectedChapterId = std::max(1, info.CurrentChapterId);
  } else if (!info.SeasonsHistory.empty()) {
    info.SelectedSeasonId =
        std::ranges::max_element(info.SeasonsHistory, {}, &Farm::FarmSeasonHistoryData::SeasonId)->SeasonId;
  } else {
    return std::nullopt;
  }
  info.PreviouslySelectedSeasonId = info.SelectedSeasonId;
  return info;
}

HallOfFarmsSeasonInfo HallOfFarmsSeasonInfo::CreateNewForSeason(int seasonId) const {
  auto info = At(seasonId == CurrentSeasonId ? std::max(1, CurrentChapterId) : FirstChapterForNotCurrentSeasonBook);
  info.SelectedSeasonId = seasonId;
  return info;
}

HallOfFarmsSeasonInfo HallOfFarmsSeasonInfo::WithNextTwoChapters() const {
  auto* season = CurrentSeasonInfo();
  int next = SelectedChapterId + 2;
  return At(season ? std::min(next, season->ChaptersCount) : next);
}

HallOfFarmsSeasonInfo HallOfFarmsSeasonInfo::WithPreviousTwoChapters() const { return At(SelectedChapterId - 2); }

HallOfFarmsSeasonInfo HallOfFarmsSeasonInfo::At(int chapterId) const {
  auto info = *this;
  info.IsFirstBookShow = false;
  info.PreviouslySelectedSeasonId = SelectedSeasonId;
  info.SelectedChapterId = std::max(1, chapterId);
  return info;
}

const Farm::FarmSeasonHistoryData* HallOfFarmsSeasonInfo::HistoryOf(int seasonId) const {
  auto found = std::ranges::find(SeasonsHistory, seasonId, &Farm::FarmSeasonHistoryData::SeasonId);
  return found == SeasonsHistory.end() ? nullptr : &*found;
}

std::vector<int> HallOfFarmsSeasonInfo::GetOtherSeasonIds() const {
  std::set<int> seasons;
  if (CurrentSeasonId) seasons.insert(*CurrentSeasonId);
  for (auto& season : SeasonsHistory) seasons.insert(season.SeasonId);
  seasons.erase(SelectedSeasonId);
  return {seasons.begin(), seasons.end()};
}

int HallOfFarmsSeasonInfo::GetChaptersCount(int seasonId) const {
  if (auto* season = HistoryOf(seasonId)) return season->ChaptersCount;
  return seasonId == CurrentSeasonId && CurrentChaptersCount > 0 ? CurrentChaptersCount : DefaultChapterCount;
}

std::pair<int, int> HallOfFarmsSeasonInfo::GetChaptersPair() const {
  int left = SelectedChapterId - 1 + SelectedChapterId % 2;
  return {left, left + 1};
}

}  // namespace Features::HallOfFarms
