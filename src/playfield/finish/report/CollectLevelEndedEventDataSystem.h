/*
 * Keeps the record of a level's end in step with the entity world. A finish request passes Filter
 * and wakes Execute, which refreshes the record through UpdateLevelEndedData. The LevelReporter is
 * among the needs because a level that is left without a finish makes no such request; the
 * reporter raises Quitting instead. The costs and the start time stay in fields, as they are
 * needed beyond a single call.
 */
#pragma once
#include "common/flags/FeatureProvider.h"
#include "common/options/Options.h"
#include "common/player/records/DecoRecords.h"
#include "common/player/records/FarmRecords.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"
#include "playfield/core/PlayfieldHistory.h"
#include "playfield/finish/report/LevelReporter.h"
#include "playfield/helping-hand/ITutorialLevels.h"
#include "playfield/requests/LevelParts.h"

namespace Features::Playfield::Events {

/// Fills LevelEndedData from the world: at the start, at the finish, and when the player quits. At the start it also
/// stores what a report of a crash would need.
class CollectLevelEndedEventDataSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                         public IInitializeSystem,
                                         public ITearDownSystem {
 public:
  using Costs = Map::Data::LevelCost::LevelCostByMode;
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Data::LevelPropertyBase> Deal;
    Ref<Data::LevelEndedData> Record;
    Ref<LevelReporter> Reporter;
    Ref<Data::TournamentLevelData> TournamentLevel;
    Ref<Common::IOptionsMonitor<Costs>> LevelCosts;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::GemsData>> Gems;
    Ref<Common::IRepository<Common::DecoCurrencyData>> DecoCurrency;
    Ref<Common::IRepository<Repository::PlayfieldHistoryData>> History;
    Ref<Common::IFeatureProvider> Flags;
    Joined<LevelMetaFeatures> MetaFeatures;
    Many<HelpingHand::ITutorialLevels> Tutorials;
    // Piggy and Tournament may be absent, so test each before use; the Ref members above are
    // required.
    Optional<IPiggyActivity> Piggy;
    Optional<ITournamentStanding> Tournament;
  };
  explicit CollectLevelEndedEventDataSystem(Needs needs);
  void Initialize() override;
  void TearDown() override { _quitting.Dispose(); }

 protected:
  bool Filter(PlayFieldEntity& request) override { return request.isRequestFinish(); }
  // The requests themselves are not read: however many arrive together, the record is refreshed
  // once.
  void Execute(EntitySpan<PlayFieldEntity>) override { UpdateLevelEndedData(); }

 private:
  void UpdateLevelStartStats();
  void UpdateSurpriseCardStats();
  void SavePlayfieldLevelDataInCaseCrash();
  void UpdateLevelEndedData();
  const char* GetLevelEndType() const;
  void UpdateFinishStats();
  void UpdateTournamentStats();
  void UpdateMetaFeatureStats();
  bool DecoCurrencyAvailable() const;
  int GemsBalance() const;
  int DecoCurrencyBalance() const;
  // Counts the entities that match at the moment of the call, so the result holds only until the
  // world changes.
  int Count(const Common::Ecs::Matcher& cards) const { return _use.PlayField->GetGroup(cards).Count(); }

  Needs _use;
  Ref<const Costs> _costs;
  double _startTime = 0;  // Unix seconds
  // Disposed in TearDown, so that no callback reaches this system after its level is gone.
  Subscription _quitting;
};

}  // namespace Features::Playfield::Events
