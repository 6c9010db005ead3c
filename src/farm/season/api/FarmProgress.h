#pragma once
#include "common/player/repositories/IRepository.h"
#include "farm/season/api/FarmMessages.h"
#include "store/offers/api/IDynamicFieldDataProvider.h"

// What the device keeps of the farm, and what can be asked of it. Each record has an IRepository, whose Get gives none
// while nothing is stored: the season's progress can vanish at any time, with a new season or another user.

namespace Features::Farm {

using SeasonProgress = Common::FarmSeasonProgressResponse;
using SeasonProgressRepository = Common::IRepository<SeasonProgress>;

/// A chapter's reward from before its claim until it is granted, so that an interrupted claim is paid later.
struct FarmEndChapterRewardData : Common::JsonData {
  std::int32_t SeasonId = 0, ChapterId = 0, RecompletionLoopCount = 0;
  std::string BiEventSourceUuid;
  std::vector<Common::RewardListData> CompleteRewards;
  std::int32_t TotalTasks = 0;
  std::string Receipt;  ///< goes into the player's record with the rewards
  static void Describe(Fields<FarmEndChapterRewardData>& f);
};

/// The exchange of a season's last gems, from before its request until its rewards are granted.
struct FarmExchangeData : Common::JsonData {
  std::vector<Common::RewardListData> ExchangeRewards;
  bool IsUnanswered = false;  ///< the server may have made the exchange all the same
  std::int32_t SeasonId = 0, Gems = 0;
  std::string Receipt;  ///< goes into the player's record with the rewards
  static void Describe(Fields<FarmExchangeData>& f);
};

// An answer replaces whole members of the progress.
void Apply(SeasonProgress& response, const FarmCompleteTaskResponse& answer);
void Apply(SeasonProgress& response, const FarmSetTaskSkinResponse& answer);
void Apply(SeasonProgress& response, const FarmClaimChapterRewardsResponse& answer);
void Apply(SeasonProgress& response, const FarmDecoPlaceResponse& answer);

Common::DecorationData* GetDecoration(SeasonProgress& response, std::int32_t decoId);
Common::DecorationData& AddDecoration(SeasonProgress& response, std::int32_t decoId);
bool IsDecorationPlaced(const SeasonProgress& response, std::int32_t decoId);
/// The last chapter is completed, so the season can be played again.
bool IsRecompleteAvailable(const SeasonProgress& response);
inline bool IsRecompleteState(const SeasonProgress& response) { return response.RecompletionLoopCount > 0; }
inline bool HasProgress(SeasonProgressRepository& repository) { return repository.Get() != nullptr; }
/// The stored season; none when there is none, or it has no chapter.
Ref<SeasonProgress> GetPlayedSeason(SeasonProgressRepository& repository);
/// The first task in this state.
std::optional<Common::FarmTaskData> FindTask(const Common::FarmChapterData& chapter, Common::FarmTaskState state);
/// A task that waits for its skin counts as done.
bool IsBuilt(const Common::FarmTaskData& task);
int GetCompletedTasksAmount(const Common::FarmChapterData& data);

/// The credits of the season's big prize, for the texts of messages.
class MyFarmGrandPrizeDynamicFieldDataProvider : public Object, public Offers::IDynamicFieldDataProvider {
 public:
  explicit MyFarmGrandPrizeDynamicFieldDataProvider(Ref<SeasonProgressRepository> progress)
      : _progress(std::move(progress)) {}
  std::string_view Key() const override { return Offers::DynamicFieldDataConsts::MyFarmGrandPrize; }
  std::string GetContent(const std::string& key) const override;

 private:
  Ref<SeasonProgressRepository> _progress;
};

}  // namespace Features::Farm
