#include "events/tournaments/TournamentsInstaller.h"

#include "events/tournaments/badge/TournamentBadge.h"
#include "events/tournaments/info/TournamentRulesState.h"
#include "events/tournaments/popup/TournamentStateImplementation.h"
#include "events/tournaments/service/TournamentService.h"
#include "events/tournaments/service/TournamentsAnalytics.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"

namespace Features::Tournaments {

using namespace Common;

namespace {

/// Opens the popup for the badge, and by itself the rules of a new tournament, a first look at the board, the result
/// and the badge's lesson.
class TournamentHubPart : public Hub::HubPart {
 public:
  struct Needs {
    Ref<ITournamentService> Service;
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Factory<TournamentState> Popup;
    Factory<TournamentRulesState> Rules;
    Optional<Factory<TournamentBadgeTutorialState>> Lesson;
  };
  explicit TournamentHubPart(Needs needs) : _use(std::move(needs)) {}

  void Subscribe() override {
    Listen(_use.Service->TournamentDataUpdated, [this] { CheckAutomaticPopups(); });
  }

  StackInstruction AutomaticPopup() override {
    auto& player = *_use.Player->Get();
    if (IsRequireShowRulesPopup(*_use.Service, player)) return StateMachineTools::GoTo(_use.Rules).WithoutPayload();
    if (IsRequireAutomaticShowTournamentPopup(*_use.Service, player)) return ToPopup(true);
    if (_use.Lesson && IsRequireShowLobbyBadgeTutorial(*_use.Service, player)) {
      return StateMachineTools::GoTo(*_use.Lesson).WithoutPayload();
    }
    return {};
  }

  bool HandleEvent(const ControllerEvent& event) override {
    if (!event.As<TournamentBadgeClickedEvent>()) return false;
    Complete(ToPopup(false));
    return true;
  }

 private:
  StackEntry ToPopup(bool isAutomatic) {
    return StateMachineTools::GoTo(_use.Popup).WithPayload({.IsAutomaticShow = isAutomatic});
  }

  Needs _use;
};

void InstallPopup(Container& container) {
  container.Bind<TournamentStateImplementation>().As<TournamentState>();
  container.Bind<TournamentStateMachine>();
  container.Bind<TournamentLoadingInnerState>();
  container.Bind<TournamentThresholdInnerState>();
  container.Bind<TournamentLeaderboardInnerState>();
  container.Bind<TournamentRewardInnerState>();
  container.Bind<TournamentLoseInnerState>();
  container.Bind<TournamentOfflineInnerState>();
  container.Bind<TournamentErrorInnerState>();
  container.Bind<TournamentRulesState>();
  container.Bind<TournamentInfoPopupController>();
  container.Bind<TournamentSwitchLuckyCardPopupController>();
  container.Bind<TournamentChangeNamePopupController>();
  container.Bind<TournamentTimerEndController>();
  container.Bind<TournamentTimerToJoinController>();
}

}  // namespace

void InstallTournamentAssetsHandler(Container& container) {
  container.Bind<TournamentAssetsHandler>().As<ITournamentAssetsHandler, IBootstrapInitialize>().Single();
}

void InstallTournaments(Container& container) {
  Engine::RegisterComponents<TournamentBadgeView, TournamentView, TournamentTimerView,
                             TournamentTimerViewWithBackground, TournamentThresholdView, TournamentOfflineView,
                             TournamentErrorView, TournamentLosePopupView, TournamentRewardsPopupView,
                             TournamentLeaderboardView, TournamentUserRowView, TournamentLeaderboardUserRowView,
                             TournamentLeaderboardSelfUserRowView, TournamentRewardItemView, TournamentDecoTooltipView,
                             TournamentRulesPopupView, TournamentInfoPopupView, TournamentTriggerView,
                             TournamentLuckyCardTriggerView, TournamentInfoTriggerTooltipView, TournamentLuckyCardView,
                             LuckyCardSwitcherPopupView, LuckyCardSwitcherRotateView, LongPressButton>();
  container.Bind<TournamentFeature>().As<IFeature, IFeatureInitialize>().Single();
  container.Bind<TournamentServiceWrapper>().As<ITournamentService, ITournamentNotifier>().Eager();
  container.Bind<TournamentServiceUpdateController>().Joins<Map::MapEntryUpdates>();
  container.Bind<TournamentsAnalytics>()
      .As<ITournamentAnalytics, ITournamentFinalPopupAnalytics, ITournamentInLevelAnalytics,
          ITournamentInfoPopupAnalytics, ITournamentLeaderboardPopupAnalytics, ITournamentLobbyBadgeAnalytics,
          ITournamentLuckyCardSelectorPopupAnalytics, ITournamentRulePopupAnalytics, ITournamentThresholdPopupAnalytics,
          IBootstrapInitialize>()
      .Single();

  BindBadgeController<TournamentBadgeController>(container, {{BadgeType::Tournament, BadgeRegion::MapTopRight, 3}});
  InstallPopup(container);
  constexpr int kRank = 10;
  container.Bind<TournamentHubPart>().Transient().Joins<Hub::MapHub>(kRank);
  Hub::JoinMapChain<TournamentState>(container, "TournamentState", [](const Hub::MapArrival&) {
    return TournamentAutoShowPopupRequest{.IsAutomaticShow = true};
  });
  Hub::JoinMapChain<TournamentRulesState>(container, "TournamentRulesState");
}

}  // namespace Features::Tournaments
