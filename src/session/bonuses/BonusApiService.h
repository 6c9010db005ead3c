#pragma once
#include "common/session/Session.h"
#include "net/http/MethodApiService.h"
#include "session/bonuses/api/Bonus.h"

namespace Common::Bonuses {

struct RewardResult {
  JsonText Result;
  std::int32_t StatusCode = 0;
  std::string Status;
  static void Describe(Fields<RewardResult>& f);
};
struct SkuUnitResult {
  std::optional<SkuUnit> Unit;
  std::optional<RewardResult> Reward;
  static void Describe(Fields<SkuUnitResult>& f);
};
struct CollectedBonus : BonusBase {
  std::string Status;
  std::vector<SkuUnitResult> SkuUnitResults;
  static void Describe(Fields<CollectedBonus>& f);
};
struct CollectedBonusRecord {
  std::string Status;
  std::int64_t Id = 0;
  std::optional<CollectedBonus> CollectDetails;
  static void Describe(Fields<CollectedBonusRecord>& f);
};
struct CollectedBonusBatch {
  std::string Status;
  std::vector<CollectedBonusRecord> CollectResults;
  static void Describe(Fields<CollectedBonusBatch>& f);
};

class BonusApiService : public Http::MethodApiService {
 public:
  BonusApiService(Ref<ServerSideInfo> server, Http::AuthorizedHttpService http)
      : MethodApiService(server->SelectedBaseUrl, std::move(http)) {}

  Task<std::vector<Bonus>> GetUserBonusesAsync(CancellationToken token);
  Task<std::optional<CollectedBonus>> CollectBonusAsync(std::int64_t bonusId, CancellationToken token);
  /// Fails with ArgumentError for an empty list.
  Task<std::optional<CollectedBonusBatch>> CollectBonusesAsync(std::vector<std::int64_t> bonusIds,
                                                               CancellationToken token);
  Task<> DeleteBonusAsync(std::int64_t bonusId, CancellationToken token);

 private:
  std::string UrlOf(const std::string& operation, const std::vector<std::int64_t>& bonusIds = {}) const;
};

}  // namespace Common::Bonuses
