#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/Log.h"
#include "common/flags/Feature.h"
#include "common/session/Session.h"
#include "farm/v2/network/FarmV2NetworkModules.h"
#include "farm/v2/service/FarmV2Repositories.h"

namespace Features::FarmV2 {

class FarmV2Service : public Object {
 public:
  FarmV2Service(Ref<FarmV2ProgressRepository> progress, Ref<IFarmV2NetworkModule> network)
      : _progress(std::move(progress)), _network(std::move(network)) {}

  /// The stored one when no answer comes; none when the server refuses.
  Task<Ref<FarmV2ProgressResponse>> GetProgress(CancellationToken token);
  Call<FarmV2ClaimRewardsRequest> ClaimRewards(std::int32_t bonusId, CancellationToken token);

 private:
  Ref<FarmV2ProgressRepository> _progress;
  Ref<IFarmV2NetworkModule> _network;
  Ref<ILogger> _logger = GetLogger<FarmV2Service>();
};

/// Fetches what has to be there before the farm is offered: its badge and its map.
class FarmV2AssetsPreloader : public Object {
 public:
  explicit FarmV2AssetsPreloader(Ref<Common::IShadowPreloadAssetsController> downloads)
      : _downloads(std::move(downloads)) {}

  bool IsPreloaded() const { return _isPreloaded; }
  /// A failure, and a cancellation too, only leaves IsPreloaded false.
  Task<> Preload(CancellationToken token);

 private:
  Task<bool> IsMissing(std::string key, CancellationToken token);

  Ref<Common::IShadowPreloadAssetsController> _downloads;
  bool _isPreloaded = false;
};

/// Brings the wish for the second farm from its badge to the map.
class FarmV2Observer : public Object {
 public:
  Event<> OpenRequested;
  void RequestOpen() { OpenRequested(); }
};

enum class FarmV2Status { Disable, FarmAssetsLoadingInProgress, Active, FarmAssetsLoadingFailed };

/// The second farm isn't released: whatever the server says, it stays away.
class FarmV2FlagTest : public Object {
 public:
  virtual bool IsEnabled() const { return false; }
};

/// Whether the second farm is offered in place of the seasonal one.
class FarmV2Feature : public Common::FeatureBase {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<FarmV2FlagTest> FlagTest;
    Ref<FarmV2Service> Service;
    Ref<FarmV2AssetsPreloader> Assets;
    Ref<Common::IUserSessionNotifier> Session;
    Ref<FarmV2ProgressRepository> Progress;
  };
  explicit FarmV2Feature(Needs needs) : FeatureBase(needs.Flags), _use(std::move(needs)) {}

  FarmV2Status Status() const { return _status; }
  /// Finds the status anew, unless that is under way.
  void TriggerUpdateFarmStatusByUserAction();

  std::string GetName() const override;
  bool IsFeatureFlagEnabled() const override { return _use.FlagTest->IsEnabled(); }
  bool IsFeatureAvailable() const override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  void OnFeatureFlagChanging() override;
  void OnDispose() override;

 private:
  bool IsOffered() const;
  void Restart();
  void DropUpdate();
  Task<> RunUpdate(CancellationToken token);
  Task<> UpdateFarmStatus(CancellationToken token);
  void TrySetStatus(FarmV2Status status);

  Needs _use;
  FarmV2Status _status = FarmV2Status::Disable;
  std::optional<CancellationSource> _update;  // of the one that runs
  Subscription _users;
  Ref<ILogger> _logger = GetLogger<FarmV2Feature>();
};

}  // namespace Features::FarmV2
