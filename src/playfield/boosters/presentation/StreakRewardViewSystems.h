/*
 * Declares the systems that show streak rewards, one for each kind, and one that stops card
 * flights at teardown. The first three react to components that the rules or the meter set, and
 * start coroutines that outlive the Execute call. Their sounds, and the pool of credit texts, are
 * loaded in OnInitialize and kept for later runs.
 */
#pragma once
#include "assets/pools/PrefabsPool.h"
#include "common/options/Options.h"
#include "playfield/boosters/presentation/BoosterViews.h"

namespace Common {
class ITransactionAnimationController;
class ITransactionParticleProvider;
}  // namespace Common
namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}
namespace Features::Playfield::Views {
class CreditsTextView;
}

// What a streak has brought flies from the meter: stars to the star meter, coins to the credits, cards into the stack.

namespace Features::Playfield::Streak {

class StarPointsStreakRewardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit StarPointsStreakRewardViewSystem(BoosterViewNeeds needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  // Execute removes the request, so an event that comes through after that is dropped here instead
  // of reading a missing component.
  bool Filter(PlayFieldEntity& request) override { return request.hasRequestStarPointsStreakReward(); }
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  // The points are passed by value, because the request is gone by the time the stars land.
  Task<> ProcessAddingVisualStarPoints(int points, CancellationToken token);
  BoosterViewNeeds _use;
  Ref<LevelSound> _swoosh, _bling;
};

namespace Views {

/// Tells the credits meter of exactly what the streaks have paid, whatever undos come between.
class ReactOnCreditsRewardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  using CreditsTextView = Playfield::Views::CreditsTextView;
  using Costs = Map::Data::LevelCost::LevelCostByMode;
  struct Needs {
    BoosterViewNeeds Level;
    Ref<Common::IOptionsMonitor<Costs>> LevelCosts;
    Ref<Common::ITransactionAnimationController> Meters;
    // May be absent; the credits then reach the meter without flying coins.
    Optional<Common::ITransactionParticleProvider> Particles;
    Ref<Common::PrefabsPool<CreditsTextView>> Pool;
  };
  explicit ReactOnCreditsRewardViewSystem(Needs needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;

 private:
  Task<> ScoreAnimPlay(int credits);
  Task<> PlaySound();
  Task<> PlayCoinsParticleAnimation(int credits);

  // Must stay above _costs, whose initial value is read through it in the constructor.
  Needs _use;
  // Read once when the system is built, so a later change of the options doesn't alter what the
  // streaks of this level show.
  Ref<const Costs> _costs;
  Ref<Common::PrefabsPool<CreditsTextView>::PrefabPoolReference> _texts;
  Ref<LevelSound> _coins;
  // Raised when a payout starts and not when its coins land. It can go down again when an undo
  // takes credits back.
  int _shown = 0;  // of the world's StreakCreditsReward
};

/// The cards can't be drawn until they have landed.
class ProcessStreakCardRewardViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ProcessStreakCardRewardViewSystem(BoosterViewNeeds needs);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  // A reward that is being undone keeps its component for a while, but must not send cards out
  // again.
  bool Filter(PlayFieldEntity& reward) override { return reward.hasStreakCardReward() && !reward.isApplyUndoAction(); }
  void Execute(EntitySpan<PlayFieldEntity> rewards) override;

 private:
  // The streak tells which phase of the meter to wait for, the index how long the card holds
  // before it sets off.
  Task<> PlayAnimOnSpawnedCard(EntityRef<PlayFieldEntity> card, int streak, int index, CancellationToken reward);
  Task<> DoScale(PlayFieldEntity& card, const CancellationToken& token);
  Task<> DoMove(PlayFieldEntity& card, int index, float start, CancellationToken token);
  static Task<> DoRotate(PlayFieldEntity& card, float start, const CancellationToken& token);

  BoosterViewNeeds _use;
  Ref<LevelSound> _won, _impact;
};

// Works on the rewards in the group and not on a list of flights, so it needs no link to the
// system that starts them.
class CancelStreakCardCancellationTokenSourceSystem : public EcsSystemController, public ITearDownSystem {
 public:
  explicit CancelStreakCardCancellationTokenSourceSystem(Ref<PlayFieldContext> playField)
      : _rewards(playField->GetGroup(PlayFieldMatcher::StreakCardCancellationTokenSource)) {}
  void TearDown() override;

 private:
  PlayFieldGroup _rewards;
};

}  // namespace Views
}  // namespace Features::Playfield::Streak
