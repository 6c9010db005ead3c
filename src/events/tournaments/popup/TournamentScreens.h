#pragma once
#include "common/data/LoaderType.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "events/tournaments/api/ITournamentService.h"
#include "events/tournaments/api/TournamentAnalytics.h"
#include "events/tournaments/popup/TournamentScreenViews.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/WindowState.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/profile/api/UserProfile.h"

// The screens in the tournament's popup, apart from the board. The popup replaces them as the tournament changes.

namespace Features::Tournaments {

/// What the popup tells its screens.
struct TournamentStateRequest {
  Engine::Link<Engine::Node> Parent;
  std::function<void()> CloseAction;  ///< asks the popup to close; it may decline
};

template <class TView>
class TournamentInnerState : public Common::WindowState<TView, TournamentStateRequest> {
 protected:
  /// The back key leads here too.
  Task<> OnClose() override {
    this->Payload().CloseAction();
    return {};
  }
};

class TournamentLoadingInnerState : public State<> {
 public:
  explicit TournamentLoadingInnerState(Factory<Common::LoaderController> loader) : _loaderFactory(std::move(loader)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Factory<Common::LoaderController> _loaderFactory;
  Ref<Common::LoaderController> _loader;
};

/// The player still needs points for a place on the board.
class TournamentThresholdInnerState : public TournamentInnerState<TournamentThresholdView> {
 public:
  struct Needs {
    Ref<ITournamentService> Service;
    Ref<Common::IUserProfileServiceWrapper> Profile;
    Ref<ITournamentThresholdPopupAnalytics> Analytics;
    Factory<TournamentTimerToJoinController> Timer;
  };
  explicit TournamentThresholdInnerState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;

 private:
  void OnTournamentDataUpdated();

  Needs _use;
  std::string _playerName;
  bool _isTimerRunning = false;
};

class TournamentOfflineInnerState : public TournamentInnerState<TournamentOfflineView> {
 public:
  TournamentOfflineInnerState(Ref<ITournamentService> service, Ref<Common::IUserProfileServiceWrapper> profile)
      : _service(std::move(service)), _profile(std::move(profile)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  void OnTournamentDataUpdated();

  Ref<ITournamentService> _service;
  Ref<Common::IUserProfileServiceWrapper> _profile;
  std::string _playerName;
};

class TournamentErrorInnerState : public TournamentInnerState<TournamentErrorView> {
 public:
  explicit TournamentErrorInnerState(Ref<ITournamentService> service) : _service(std::move(service)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  Ref<ITournamentService> _service;
};

/// The run is over without a prize.
class TournamentLoseInnerState : public TournamentInnerState<TournamentLosePopupView> {
 public:
  TournamentLoseInnerState(Ref<ITournamentService> service, Ref<ITournamentFinalPopupAnalytics> analytics)
      : _service(std::move(service)), _analytics(std::move(analytics)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;

 private:
  Ref<ITournamentService> _service;
  Ref<ITournamentFinalPopupAnalytics> _analytics;
};

/// Pays the prize when the player takes it.
class TournamentRewardInnerState : public TournamentInnerState<TournamentRewardsPopupView> {
 public:
  struct Needs {
    Ref<ITournamentService> Service;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IBonusService> Bonuses;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<ITournamentFinalPopupAnalytics> Analytics;
    Ref<Map::Views::MapCanvas> Canvas;
  };
  explicit TournamentRewardInnerState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;

 private:
  Task<> OnCollect();
  void End();

  Needs _use;
  TournamentBonus _competitorBonus;
  Common::RewardList _rewards;
};

}  // namespace Features::Tournaments
