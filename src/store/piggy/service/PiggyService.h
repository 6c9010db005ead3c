#pragma once
#include "base/Log.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/PlayerChange.h"
#include "session/login/api/ServicesStart.h"
#include "store/piggy/api/IPiggyFacade.h"
#include "store/piggy/api/IPiggyService.h"
#include "store/piggy/service/PiggyProgress.h"
#include "store/piggy/service/PiggyServiceMessagingListener.h"

namespace Features::Piggy {

enum class PiggyServiceRequestResult { Failed, Success, NotSent };

template <class T>
struct PiggyServiceResultPackage {
  PiggyServiceRequestResult Result = PiggyServiceRequestResult::NotSent;
  Ref<T> Response = {};  ///< only with a success
};

/// Keeps the stored record in step with the server, by refreshes and pushes. Nothing polls.
class PiggyService : public Object, public IPiggyService, public Common::IGameService {
 public:
  struct Needs {
    Ref<IPiggyProgress> Progress;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<PiggyStatusNetworkModule> Network;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<IPiggyFacade> Facade;
    Ref<PiggyServiceMessagingListener> Pushes;
    Ref<Common::PlayerChange> PlayerChange;
    Ref<Common::ISegmentationProvider> Flags;
  };
  explicit PiggyService(Needs needs) : _use(std::move(needs)) {}

  void Init() override;
  void Dispose() override;

  void RequestUpdatePiggyStatus() override { UpdatePiggyStatus({}).Forget(); }
  /// The newest of several refreshes stores; the others just end. A failure leaves the record as it is.
  Task<> UpdatePiggyStatus(CancellationToken token);
  Task<std::int32_t> GetCalculatedBalance(std::string levelEndedId, Playfield::Data::LevelEndedData level,
                                          CancellationToken token) override;
  Task<PiggyServiceResultPackage<PiggyPromotionResponse>> GetPromotionDetails(CancellationToken token);
  /// The caller grants the credits with the record's FreemiumReceipt, and then settles them.
  Task<PiggyServiceResultPackage<PiggyFreemiumCollectResponse>> CollectFreemium(CancellationToken token);
  void SettleFreemium();

 private:
  void OnPush(const PiggyMessageData& message);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<PiggyService>();
  CancellationSource _refresh;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Piggy
