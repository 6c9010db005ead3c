#pragma once
#include "assets/download/ShadowPreloadAssetsController.h"
#include "common/startup/Initialize.h"

namespace Features::Tournaments {

/// The keys of the tournament's templates.
namespace TournamentAddressablesNames {
inline constexpr auto TournamentBadgeKey = "TournamentBadge", TournamentPopupPrefabName = "TournamentPopup";
inline constexpr auto ThresholdPopupStateName = "TournamentThresholdState",
                      LeaderboardStateKey = "TournamentLeaderboardState",
                      LeaderboardRowKey = "TournamentLeaderboardRow",
                      LeaderboardSelfRowKey = "TournamentLeaderboardSelfRow",
                      TournamentDecoTooltipKey = "TournamentDecoTooltip", OfflineStateKey = "TournamentOfflineState",
                      ErrorStateKey = "TournamentErrorState", RewardsPopupKey = "TournamentRewardsPopup",
                      LosePopupKey = "TournamentLosePopup";
inline constexpr auto RulesPopupKey = "TournamentRulesPopup", CommonTriggerKey = "TournamentTrigger",
                      LuckyCardTriggerKey = "TournamentLuckyCardTrigger";
inline constexpr auto InfoPopupKey = "TournamentInfoPopup", CommonInfoTriggerKey = "TournamentInfoTrigger",
                      LuckyCardInfoTriggerKey = "TournamentInfoLuckyCardTrigger",
                      TriggerTooltipKey = "TournamentInfoTriggerTooltip";
inline constexpr auto LuckyCardSwitcherPopupKey = "LuckyCardSwitcherPopup",
                      ChangeNamePopupKey = "TournamentChangeNamePopup";
}  // namespace TournamentAddressablesNames

enum class TournamentAssetsState {
  Undefined,
  CheckInProgress,
  PreloadInProgress,
  Preloaded,
  ShouldBePreloaded,
  Failed,  ///< until the next start of the application
};

class ITournamentAssetsHandler {
 public:
  virtual ~ITournamentAssetsHandler() = default;
  /// The tournament's screens are on the device. The badge stands for all of them.
  virtual bool IsAssetsReady() const = 0;
  /// Downloads them if they are missing and nobody does so yet.
  virtual Task<> PrepareAssets() = 0;
};

class TournamentAssetsHandler : public Object,
                                public ITournamentAssetsHandler,
                                public Common::IBootstrapInitialize,
                                public IDisposable {
 public:
  explicit TournamentAssetsHandler(Ref<Common::IShadowPreloadAssetsController> preload)
      : _preload(std::move(preload)) {}

  bool IsAssetsReady() const override { return _state == TournamentAssetsState::Preloaded; }
  Task<> PrepareAssets() override;
  Task<> Initialize() override;
  void Dispose() override { _requests.Cancel(); }

 private:
  Task<bool> IsMissing();

  Ref<Common::IShadowPreloadAssetsController> _preload;
  TournamentAssetsState _state = TournamentAssetsState::Undefined;
  CancellationSource _requests;
};

}  // namespace Features::Tournaments
