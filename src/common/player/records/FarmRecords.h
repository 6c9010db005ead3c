/*
 * Models a farm season: the response holds the season's state and balance, one current chapter
 * with its tasks, and lists for skins and decorations. Chapters other than the current one have no
 * full record here, only the total count and the skin entries that name them by id.
 */
#pragma once
#include "common/rewards/RewardRecords.h"

namespace Common {

// Has no empty value: a season record that was not filled in reads as Participated, which is 0.
enum class SeasonState { Participated, Ended, Exchange };
enum class FarmChapterState { Locked, Active, Completed, ClaimReward };
// Matches FarmChapterState up to Completed, but 3 means SkinChoice here and ClaimReward there, so
// the numbers must not be carried over.
enum class FarmTaskState { Locked, Active, Completed, SkinChoice };
enum class DecorationState { None, Claimed, Placed };

/// The balance of the farm's season.
struct GemsData {
  std::int32_t Gems = 0;
};

struct FarmTaskData : JsonData {
  std::int32_t TaskId = 0, Price = 0;
  FarmTaskState State{};
  std::vector<std::int32_t> AvailableSkins;
  static void Describe(Fields<FarmTaskData>& f);
};
struct FarmChapterData : JsonData {
  std::int32_t ChapterId = 0;
  FarmChapterState State{};
  std::vector<FarmTaskData> Tasks;
  std::vector<RewardListData> CompleteRewards;
  static void Describe(Fields<FarmChapterData>& f);
};
struct FarmTaskSkinData : JsonData {
  // The chapter id is needed beside the task id because the list belongs to the season and not to
  // one chapter.
  std::int32_t ChapterId = 0, TaskId = 0, SkinId = 0;
  static void Describe(Fields<FarmTaskSkinData>& f);
};
struct DecorationData : JsonData {
  std::int32_t DecorationId = 0;
  DecorationState State{};
  static void Describe(Fields<DecorationData>& f);
};
/// A season of the farm, as the server sends it and the device keeps it.
struct FarmSeasonProgressResponse : JsonData {
  std::int32_t SeasonId = 0;
  // Milliseconds need 64 bits: a 32-bit count would overflow after just under 25 days.
  std::int64_t SeasonEndDateMs = 0;
  SeasonState SeasonState{};
  std::int32_t Gems = 0, ChaptersCount = 0, RecompletionLoopCount = 0;
  std::string FarmName;
  bool IsProgressModifiedExternally = false;
  Ref<FarmChapterData> CurrentChapter;
  std::vector<RewardListData> SeasonCompleteRewards;
  std::vector<FarmTaskSkinData> ChapterTaskSkins;
  std::vector<DecorationData> Decorations;
  std::string BiEventSourceUuid;
  std::int32_t StarterKitGems = 0;
  static void Describe(Fields<FarmSeasonProgressResponse>& f);
};

}  // namespace Common
