#pragma once
#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Task.h"
#include "farm/season/api/FarmProgress.h"

namespace Features::Farm {

/// Tells a caller of GetSeasonProgress whether the progress came from the server.
struct ResponseResultStorage {
  enum class Result { None, Error, Success };
  Result ResponseResult = Result::None;
};

/// The one way to the farm's service. Keeps the stored progress and history current. A failure is no exception: it
/// stands in the package. Only the caller's token cancels a call.
class IFarmProgressService {
 public:
  virtual ~IFarmProgressService() = default;

  Event<> GemsExchange;
  Event<> TaskCompleted;  ///< the stored progress has the answer by then

  /// The stored one when no answer comes; none when the server refuses.
  virtual Task<Ref<SeasonProgress>> GetSeasonProgress(CancellationToken token,
                                                      Ref<ResponseResultStorage> responseResultStorage = nullptr) = 0;
  /// The stored one after any failure.
  virtual Task<Ref<FarmHistoryResponse>> GetSeasonsHistory(CancellationToken token) = 0;
  virtual Task<CompleteTaskPackage> CompleteTask(std::int32_t taskId, CancellationToken token) = 0;
  virtual Task<SetSkinPackage> SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) = 0;
  virtual Task<ClaimRewardsPackage> ClaimChapterRewards(CancellationToken token) = 0;
  virtual Task<RecompletePackage> RecompleteSeason(CancellationToken token) = 0;
  virtual Task<ExchangePackage> ExchangeGems(CancellationToken token) = 0;
  virtual Task<DecoPlacePackage> PlaceDecoItems(std::vector<std::int32_t> decoIds, CancellationToken token) = 0;
  /// Whole seconds, below 0 after the season's end; 0 without a stored progress.
  virtual double GetTimeToEnd() const = 0;
};

/// The share of the Hall of Farms' analytics that the progress service uses.
class IHallOfFarmsRequestAnalytics {
 public:
  virtual ~IHallOfFarmsRequestAnalytics() = default;
  virtual void SendHallOfFarmsRequestFailed() = 0;
};

}  // namespace Features::Farm
