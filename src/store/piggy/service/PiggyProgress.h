#pragma once
#include "base/Container.h"
#include "base/Need.h"
#include "common/player/repositories/IStoredRecord.h"
#include "common/player/storage/DataProvider.h"
#include "common/startup/Initialize.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "store/piggy/api/PiggyProgressData.h"
#include "store/piggy/service/PiggyNetwork.h"

namespace Features::Piggy {

using IPiggyProgress = Common::IRepository<PiggyProgressData>;

/// Every update is written at once. The reason ResetProgress puts a new record in place of the given one.
class PiggyProgressRepository : public Object,
                                public IPiggyProgress,
                                public Common::IStoredRecord,
                                public Common::IBaseInitialize,
                                public Compliance::IPlayerTraces {
 public:
  static constexpr auto kKey = "piggy_progress";
  explicit PiggyProgressRepository(Named<Common::IDataProvider, Common::DataProviderId::TemporaryFile> store)
      : _store(std::move(store)) {}

  Task<> Initialize() override;
  Ref<PiggyProgressData> Get() override { return _data; }
  void Update(Ref<PiggyProgressData> data, Common::RepositoryUpdateReason reason) override;
  bool IsStored() const override { return !_store->FailureOf(kKey); }
  void Erase() override { _data = std::make_shared<PiggyProgressData>(); }

 private:
  Ref<Common::IDataProvider> _store;
  Ref<PiggyProgressData> _data = std::make_shared<PiggyProgressData>();
};

// With another appearance the marks of the former one are taken back. Neither stores the record.
void ModifyWithMessageData(PiggyProgressData& record, const PiggyMessageData& message);
void ModifyWithPiggyStatusResponse(PiggyProgressData& record, const PiggyStatusResponse& response);

}  // namespace Features::Piggy
