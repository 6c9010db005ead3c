#pragma once
#include "common/player/records/FarmRecords.h"
#include "net/http/NetworkPackage.h"

// What goes to the farm's service and comes back. The season itself is Common::FarmSeasonProgressResponse.

namespace Features::Farm {

struct FarmChapterHistoryData : Common::JsonData {
  std::int32_t ChapterId = 0, CompletionCount = 0;
  static void Describe(Fields<FarmChapterHistoryData>& f);
};
struct FarmSeasonHistoryData : Common::JsonData {
  std::int32_t SeasonId = 0, CompletionCount = 0, ChaptersCount = 0;
  std::vector<FarmChapterHistoryData> Chapters;
  static void Describe(Fields<FarmSeasonHistoryData>& f);
};
struct FarmHistoryResponse : Common::JsonData {
  std::vector<FarmSeasonHistoryData> Seasons;
  static void Describe(Fields<FarmHistoryResponse>& f);
};

struct FarmCompleteTaskRequest {
  std::int32_t TaskId = 0;
  static void Describe(Fields<FarmCompleteTaskRequest>& f);
};
struct FarmCompleteTaskResponse : Common::JsonData {
  Ref<Common::FarmChapterData> CurrentChapter;
  std::int32_t Gems = 0;
  std::string BiEventSourceUuid;
  static void Describe(Fields<FarmCompleteTaskResponse>& f);
};
struct FarmSetTaskSkinRequest {
  std::int32_t TaskId = 0, SkinId = 0;
  static void Describe(Fields<FarmSetTaskSkinRequest>& f);
};
struct FarmSetTaskSkinResponse : Common::JsonData {
  std::vector<Common::FarmTaskSkinData> ChapterTaskSkins;
  Ref<Common::FarmChapterData> CurrentChapter;
  static void Describe(Fields<FarmSetTaskSkinResponse>& f);
};
struct FarmClaimChapterRewardsResponse : Common::JsonData {
  Ref<Common::FarmChapterData> NextChapter;
  static void Describe(Fields<FarmClaimChapterRewardsResponse>& f);
};
struct FarmDecoPlaceRequest {
  std::vector<std::int32_t> DecoIds;
  static void Describe(Fields<FarmDecoPlaceRequest>& f);
};
struct FarmDecoPlaceResponse : Common::JsonData {
  std::vector<Common::DecorationData> Decorations;
  static void Describe(Fields<FarmDecoPlaceResponse>& f);
};
struct FarmGemsExchangeResponse : Common::JsonData {
  std::vector<Common::RewardListData> Rewards;
  static void Describe(Fields<FarmGemsExchangeResponse>& f);
};
struct FarmSetNameRequest {
  std::string Name;
  static void Describe(Fields<FarmSetNameRequest>& f);
};

using ProgressPackage = Http::NetworkPackage<Http::NetworkEmptyRequest, Common::FarmSeasonProgressResponse>;
using HistoryPackage = Http::NetworkPackage<Http::NetworkEmptyRequest, FarmHistoryResponse>;
using CompleteTaskPackage = Http::NetworkPackage<FarmCompleteTaskRequest, FarmCompleteTaskResponse>;
using SetSkinPackage = Http::NetworkPackage<FarmSetTaskSkinRequest, FarmSetTaskSkinResponse>;
using ClaimRewardsPackage = Http::NetworkPackage<Http::NetworkEmptyRequest, FarmClaimChapterRewardsResponse>;
using RecompletePackage = Http::NetworkPackage<Http::NetworkEmptyRequest, Http::NetworkEmptyResponse>;
using ExchangePackage = Http::NetworkPackage<Http::NetworkEmptyRequest, FarmGemsExchangeResponse>;
using DecoPlacePackage = Http::NetworkPackage<FarmDecoPlaceRequest, FarmDecoPlaceResponse>;
using SetNamePackage = Http::NetworkPackage<FarmSetNameRequest, Http::NetworkEmptyResponse>;

// The codes with which the service refuses each call.
namespace FarmSeasonProgressErrorCode {
inline constexpr std::int32_t SeasonIsNotActive = -1;
}
namespace FarmCompleteTaskErrorCode {
inline constexpr std::int32_t InvalidConfigValueError = -1, InsufficientGemsBalance = -2, SeasonEnded = -3,
                              MissingTaskId = -4, MissingChapterId = -5, InvalidSkinId = -6;
}
namespace FarmSetTaskSkinErrorCode {
inline constexpr std::int32_t SkinAlreadyApplied = -1, TaskDoesNotSupportSkins = -2, InvalidTaskId = -3,
                              InvalidSkinId = -4;
}
namespace FarmSeasonRecompleteErrorCode {
inline constexpr std::int32_t SeasonIsNotFinished = -5;
}
namespace FarmGemsExchangeErrorCode {
inline constexpr std::int32_t SeasonIsNotEnded = -5;
}

}  // namespace Features::Farm
