/*
 * Declares the farm's network calls as two interfaces, one for the season and one for the farm's
 * name, with an implementation of each over a shared base. The base fixes the service path, so the
 * methods name just the last part of it. Callers hold the interfaces, which lets a test put its
 * own answers in place of the network.
 */
#pragma once
#include "common/analytics/IGameEventStream.h"
#include "farm/season/api/FarmMessages.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "net/http/INetworkHttpClient.h"

namespace Features::Farm {

// FarmProgressService works through this interface. Each call gives a package that tells success
// or failure, so callers have to look at it before they use the response.
struct IFarmSeasonProgressNetworkModule {
  virtual ~IFarmSeasonProgressNetworkModule() = default;
  virtual Task<ProgressPackage> GetProgress(CancellationToken token) = 0;
  virtual Task<HistoryPackage> GetHistory(CancellationToken token) = 0;
  virtual Task<CompleteTaskPackage> CompleteTask(std::int32_t taskId, CancellationToken token) = 0;
  virtual Task<SetSkinPackage> SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) = 0;
  virtual Task<ClaimRewardsPackage> ClaimChapterRewards(CancellationToken token) = 0;
  virtual Task<RecompletePackage> RecompleteSeason(CancellationToken token) = 0;
  virtual Task<ExchangePackage> ExchangeGems(CancellationToken token) = 0;
  virtual Task<DecoPlacePackage> CompleteDecoPlacement(std::vector<std::int32_t> decoIds, CancellationToken token) = 0;
};

// Its implementation gets by with a client and the server info, as changing the name waits for no
// events.
struct IFarmFtueNetworkModule {
  virtual ~IFarmFtueNetworkModule() = default;
  virtual Task<SetNamePackage> ChangeFarmName(std::string farmName, CancellationToken token) = 0;
};

// Hands the service path to NetworkModuleBase once for both modules, which then ask for parts such
// as "progress" or "farm-name". The constructor is protected, so the class serves as a base alone.
class FarmBaseNetworkModule : public Http::NetworkModuleBase {
 protected:
  FarmBaseNetworkModule(Ref<Http::INetworkHttpClient> client, const Ref<Common::ServerSideInfo>& server)
      : NetworkModuleBase(std::move(client), server, "brm-my-farm-progression-service/public/v2") {}
};

/// The service counts gems from events, so the calls that tell or spend the balance wait until it has all of them.
class FarmSeasonProgressNetworkModule : public FarmBaseNetworkModule, public IFarmSeasonProgressNetworkModule {
 public:
  struct Needs {
    Ref<Http::INetworkHttpClient> Client;
    Ref<Common::ServerSideInfo> Server;
    Ref<Common::IGameEventStream> Events;
    Ref<IFarmAlerts> Alerts;
  };
  // The base is built before _use, so it copies Client and Server while needs is still whole. If
  // the base moved them out, _use would be left without them.
  explicit FarmSeasonProgressNetworkModule(Needs needs)
      : FarmBaseNetworkModule(needs.Client, needs.Server), _use(std::move(needs)) {}

  Task<ProgressPackage> GetProgress(CancellationToken token) override;
  // History goes out without waiting for the gem events, unlike GetProgress.
  Task<HistoryPackage> GetHistory(CancellationToken token) override;
  Task<CompleteTaskPackage> CompleteTask(std::int32_t taskId, CancellationToken token) override;
  Task<SetSkinPackage> SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) override;
  Task<ClaimRewardsPackage> ClaimChapterRewards(CancellationToken token) override;
  Task<RecompletePackage> RecompleteSeason(CancellationToken token) override;
  Task<ExchangePackage> ExchangeGems(CancellationToken token) override;
  Task<DecoPlacePackage> CompleteDecoPlacement(std::vector<std::int32_t> decoIds, CancellationToken token) override;

 private:
  // True when the gem events are in sync. On false the alert has already been sent, so callers
  // need not send another.
  Task<bool> AreGemEventsSent(CancellationToken token);

  Needs _use;
};

class FarmFtueNetworkModule : public FarmBaseNetworkModule, public IFarmFtueNetworkModule {
 public:
  FarmFtueNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : FarmBaseNetworkModule(std::move(client), server) {}
  Task<SetNamePackage> ChangeFarmName(std::string farmName, CancellationToken token) override;
};

}  // namespace Features::Farm
