#include "playfield/hooks/tournaments/TournamentsHook.h"

#include "common/player/queries/CropQueries.h"
#include "framework/systems/EcsInstaller.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "playfield/hooks/tournaments/ShowLuckyCardRewardViewSystem.h"
#include "playfield/hooks/tournaments/TournamentLevelLessons.h"
#include "playfield/requests/LevelEndSteps.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/requests/LevelReportSources.h"
#include "playfield/tutorial/PlayfieldTutorials.h"
#include "playfield/views/cards/TournamentEnergyView.h"

namespace Features::Playfield::Tournament {
namespace {

struct ProposedLevelNeeds {
  Ref<TournamentLevelFacade> Tournament;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;

  /// Looks at the level on which the player stands.
  bool IsTournamentLevel(Common::GameLevelType type) const {
    auto played = Common::TryGetPlayerLevelProperty(*Crops->Get(), Player->Get()->LevelIndex);
    return Tournament->IsTournamentLevel(played ? *played : Common::PlayerLevelProperty(), type);
  }
};

class TournamentLevelPreparer : public Object, public LevelProposal::ILevelRequestPreparer {
 public:
  explicit TournamentLevelPreparer(ProposedLevelNeeds needs) : _use(std::move(needs)) {}
  void Prepare(RequestPlayfieldStatePayload& level) override {
    level.TournamentLevelData.IsTournamentLevel = _use.IsTournamentLevel(level.StartLevelConfig.LevelType);
  }

 private:
  ProposedLevelNeeds _use;
};

/// The popup with price modes tells that a higher mode brings more points.
class TournamentProposalPart : public LevelProposal::LevelProposalPart {
 public:
  explicit TournamentProposalPart(ProposedLevelNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken) override {
    auto& modes = popup->Content().ModeRequest;
    if (modes && _use.IsTournamentLevel(popup->Request().GameLevelType) && _use.Tournament->ShouldCollectEnergy() &&
        _use.Tournament->ShouldUseModeMultipliers()) {
      modes->EnabledFeaturesList.push_back(LevelProposal::DynamicAreaFeatureType::DynamicAreaTournaments);
    }
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }

  ProposedLevelNeeds _use;
};

class TournamentInLevels : public Object, public ILevelMetaFeature, public ITournamentStanding {
 public:
  TournamentInLevels(Ref<Tournaments::ITournamentService> service, Ref<Common::ITimeService> time)
      : _service(std::move(service)), _time(std::move(time)) {}

  bool TakesPart(const RequestPlayfieldStatePayload& level) const override {
    return level.TournamentLevelData.IsTournamentLevel;
  }
  std::optional<Standing> GetStanding() const override {
    auto data = _service->CurrentTournamentData();
    if (!data || !data->TournamentCompetitors || !data->TournamentRun) return {};
    auto* player = data->SelfCompetitor();
    return Standing{player ? int(player->Score) : 0,
                    data->TournamentRun->TimeRange.GetTimeTillFinish(_time->GetCurrentTime())};
  }

 private:
  Ref<Tournaments::ITournamentService> _service;
  Ref<Common::ITimeService> _time;
};

}  // namespace

void InstallTournamentsHook(Container& container) {
  using namespace Common::Tutorial;
  container.Bind<TournamentLevelFacade>().Single();
  container.Bind<TournamentInLevels>().As<ITournamentStanding>().Joins<LevelMetaFeatures>("Tournament").Single();
  container.Bind<TournamentLevelPreparer>().Transient().Joins<LevelProposal::LevelRequestPreparers>();
  container.Bind<TournamentProposalPart>().Joins<LevelProposal::LevelProposalParts>();
  Common::Ecs::Installer::BindEcsSystems<InitializeTournamentLuckyCardsSystem, InitializeTournamentModeMultiplierSystem,
                                         CheckPlayedValueChangerIsTournamentLuckyCardSystem,
                                         RequestTournamentLuckyCardRewardSystem,
                                         CalculateTournamentLuckyCardsRewardSystem, TournamentFinishLevelRewardSystem,
                                         TournamentEventSystem, ShowLuckyCardRewardViewSystem>(container);
  container.Bind<TutorialTournamentInLevelLuckyCardController>().Joins<Tutorial::PlayfieldTutorials>(
      "TournamentInLevelLuckyCard");
  BindLevelEndStep<TutorialTournamentInLevelRemainingStackCardController>(container,
                                                                          "TournamentRemainingStackCardTutorial");
}

}  // namespace Features::Playfield::Tournament
