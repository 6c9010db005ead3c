#pragma once
#include "common/options/Options.h"
#include "common/player/queries/PlayerQueries.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "events/tournaments/api/TournamentAnalytics.h"
#include "framework/systems/EcsNames.h"
#include "map/level-start/api/IModesFacade.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/finish/report/LevelReporter.h"
#include "playfield/hooks/tournaments/TournamentLevelFacade.h"

// Cards with the face of the player's lucky card earn tournament points as they are played, and after a win so does
// each card that is left in the stack. A player without a complete record of the tournament plays without points.

namespace Features::Playfield::Tournament {

struct TournamentLevelNeeds {
  Ref<PlayFieldContext> PlayField;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<TournamentLevelFacade> Tournament;

  /// Times the multiplier of the level's mode; 0 where nothing of that kind earns points.
  int PointsFor(Common::TournamentTriggerType trigger) const;
  /// None when lucky cards earn nothing.
  std::optional<Data::Cards::CardValue> LuckyCard() const;
};

class InitializeTournamentLuckyCardsSystem : public EcsSystemController, public IInitializeSystem {
 public:
  InitializeTournamentLuckyCardsSystem(TournamentLevelNeeds needs,
                                       Ref<Tournaments::ITournamentInLevelAnalytics> analytics);
  void Initialize() override;

 private:
  TournamentLevelNeeds _use;
  Ref<Tournaments::ITournamentInLevelAnalytics> _analytics;
  PlayFieldGroup _classicCards, _bigCards, _luckyCards;
};

class InitializeTournamentModeMultiplierSystem : public EcsSystemController, public IInitializeSystem {
 public:
  using Costs = Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>;
  InitializeTournamentModeMultiplierSystem(TournamentLevelNeeds needs, Ref<Modes::IModesFacade> modes, Ref<Costs> costs)
      : _use(std::move(needs)), _modes(std::move(modes)), _costs(std::move(costs)) {}
  void Initialize() override;

 private:
  int Multiplier() const;

  TournamentLevelNeeds _use;
  Ref<Modes::IModesFacade> _modes;
  Ref<Costs> _costs;
};

/// A card that changes its face is lucky by the face with which it was played.
class CheckPlayedValueChangerIsTournamentLuckyCardSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CheckPlayedValueChangerIsTournamentLuckyCardSystem(TournamentLevelNeeds needs);

 private:
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

  TournamentLevelNeeds _use;
};

/// A card is paid once, whatever an undo takes back.
class RequestTournamentLuckyCardRewardSystem : public EcsSystemController,
                                               public IInitializeSystem,
                                               public IExecuteSystem {
 public:
  explicit RequestTournamentLuckyCardRewardSystem(TournamentLevelNeeds needs);
  void Initialize() override;
  void Execute() override;

 private:
  TournamentLevelNeeds _use;
  PlayFieldGroup _unpaid;
  int _points = 0;
};

class CalculateTournamentLuckyCardsRewardSystem : public EcsSystemController, public IExecuteSystem {
 public:
  explicit CalculateTournamentLuckyCardsRewardSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _paid;
};

/// Pays the unplayed cards of the stack when the board is cleared, also where a challenge is left open.
class TournamentFinishLevelRewardSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                                          public IInitializeSystem {
 public:
  explicit TournamentFinishLevelRewardSystem(TournamentLevelNeeds needs);
  void Initialize() override;

 private:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish(); }
  void Execute(EntitySpan<PlayFieldEntity> entities) override;

  TournamentLevelNeeds _use;
  PlayFieldGroup _unplayed;
  int _points = 0;
};

/// Reports the points at every end of a level. It runs in levels without a tournament too.
class TournamentEventSystem : public ReactiveEcsSystemController<PlayFieldEntity>,
                              public IInitializeSystem,
                              public ITearDownSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<TournamentLevelFacade> Tournament;
    Ref<Data::TournamentLevelData> Level;
    Ref<Events::LevelReporter> Reporter;
  };
  explicit TournamentEventSystem(Needs needs);
  void Initialize() override;
  void TearDown() override { _quitting.Dispose(); }

 private:
  bool Filter(PlayFieldEntity& entity) override { return entity.isRequestFinish(); }
  void Execute(EntitySpan<PlayFieldEntity>) override { Report(); }
  void Report();

  Needs _use;
  Subscription _quitting;
};

}  // namespace Features::Playfield::Tournament
