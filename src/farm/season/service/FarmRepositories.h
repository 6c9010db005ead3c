/*
 * Names the farm's stored records and offers the gems as a repository of their own. The gems have
 * no record: reading takes them from the stored season and writing puts them back into it, so the
 * two cannot drift apart.
 */
#pragma once
#include "common/player/repositories/StoredRecordRepository.h"
#include "farm/season/api/FarmProgress.h"

namespace Features::Farm {

// The texts tell the records apart, so a changed text would name another record. They are inline
// arrays because a template argument needs an object with linkage.
inline constexpr char kSeasonProgressKey[] = "myfarm_season_progress", kHistoryKey[] = "hall_of_farms_history",
                      kChapterRewardKey[] = "myfarm_chapter_reward_sync", kExchangeKey[] = "myfarm_exchenge_sync";

using FarmSeasonProgressRepository = Common::StoredRecordRepository<SeasonProgress, kSeasonProgressKey>;
using FarmHistoryRepository = Common::StoredRecordRepository<FarmHistoryResponse, kHistoryKey>;
using FarmEndChapterRewardRepository = Common::StoredRecordRepository<FarmEndChapterRewardData, kChapterRewardKey>;
using FarmExchangeRepository = Common::StoredRecordRepository<FarmExchangeData, kExchangeKey>;

/// The gems of the stored season. Without a season the balance is 0 and stays so.
class GemsRepository : public Object, public Common::IRepository<Common::GemsData> {
 public:
  explicit GemsRepository(Ref<SeasonProgressRepository> progress) : _progress(std::move(progress)) {}

  // Hands out the same object each time and refreshes it first. Whoever keeps it from a call that
  // gave 50 sees 70 in it after a later call, so a number to compare with must be copied.
  Ref<Common::GemsData> Get() override {
    auto progress = _progress->Get();
    _gems->Gems = progress ? progress->Gems : 0;
    return _gems;
  }

  // Writes through to the stored season, whose own listeners are told as well. Without a season
  // the new value is dropped, yet the gems' listeners are still notified and then read 0.
  void Update(Ref<Common::GemsData> data, Common::RepositoryUpdateReason reason) override {
    if (_progress->Get()) {
      Common::Update(*_progress, [&](auto& progress) { progress.Gems = data->Gems; }, reason);
    }
    OnUpdated(reason);
  }

 private:
  Ref<SeasonProgressRepository> _progress;
  Ref<Common::GemsData> _gems = std::make_shared<Common::GemsData>();
};

}  // namespace Features::Farm
