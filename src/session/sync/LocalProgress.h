#pragma once
#include "base/Container.h"
#include "common/encoding/Encoders.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/defaults/DefaultRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/startup/Initialize.h"
#include "session/sync/api/PlayerMetaData.h"

namespace Common::Sync {

/// A member of the device's record: how many purchases the farm had when both sides were last the same.
inline constexpr const char* kSharedPurchases = "SharedPurchases";

/// The device's side of the sync: the player's record as it is summed up, sent and replaced.
class LocalProgress : public Object, public IPostBaseInitialize {
 public:
  struct Needs {
    Ref<IRepository<PlayerData>> Player;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IDefaultPlayerDataProvider> Defaults;
    Named<IEncoder, EncoderId::SyncService> Encoder;
    Named<IDataProvider, DataProviderId::DravPlist> Store;
    Ref<IRequestSaveNotifier> Save;
    Ref<ISegmentationProvider> Flags;
  };
  explicit LocalProgress(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

  PlayerMetaData GetActualPlayerMetaData() const;
  /// The record as it is at this call, in the server's form.
  Task<std::string> Encode();
  /// Fails with Error for a text that is no player's record, an empty record included.
  Task<Ref<PlayerData>> Decode(std::string encoded);
  /// The record is on the disk when this returns.
  void Replace(Ref<PlayerData> record);

  /// The save couldn't be read, in this run or in one since which nothing was settled with the server. The record may
  /// be an old or a default one, and must not replace the server's unasked.
  bool IsInDoubt() const { return _isInDoubt; }
  void EndDoubt();

 private:
  void ModifyPlayerDataBeforeSend(PlayerData& record) const;

  Needs _use;
  bool _isInDoubt = false;
};

}  // namespace Common::Sync
