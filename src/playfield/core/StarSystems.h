#pragma once
#include "common/options/Options.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Features::Playfield {

namespace Data {
struct LevelPropertyBase;
namespace Stars {
struct StarLogicConfiguration;
}
}  // namespace Data

namespace Stars {

/// Sets the stars' limits, and the rules, which may change while the level runs.
class InitializeStarsSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  using Rules = Data::Stars::StarLogicConfiguration;

  InitializeStarsSystem(Ref<PlayFieldContext> playField, Ref<Data::LevelPropertyBase> deal,
                        Ref<Common::IOptionsMonitor<Rules>> rules)
      : _playField(std::move(playField)), _deal(std::move(deal)), _rules(std::move(rules)) {}
  void Initialize() override;
  void TearDown() override { _changed.Dispose(); }

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Data::LevelPropertyBase> _deal;
  Ref<Common::IOptionsMonitor<Rules>> _rules;
  Subscription _changed;
};

/// The points of all streaks anew, whenever a card is played or taken back. What the meter shows of them rises only
/// when it has shown the streak.
class CalculateStreakStarPointsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CalculateStreakStarPointsSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// The same for the played cards.
class CountStarPointsSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit CountStarPointsSystem(Ref<PlayFieldContext> playField);

 protected:
  void Execute(EntitySpan<PlayFieldEntity> cards) override;

 private:
  float GetStarPointsByCard(const PlayFieldEntity& card) const;

  Ref<PlayFieldContext> _playField;
  PlayFieldGroup _played, _playedWilds;
};

}  // namespace Stars
}  // namespace Features::Playfield
