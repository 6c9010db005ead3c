/*
 * Sets the credits that mice, squirrels and the frog are worth, and pays them when the animal is
 * gone. The initialize systems put a Reward on the animal, and the calculate systems turn it into
 * a payment through PayPrize. Each kind guards against a second payment in its own way: a mouse
 * brought back by an undo has its Reward set to 0, squirrels are remembered by id, and the frog
 * has a single flag.
 */
#include "playfield/animals/PrizeSystems.h"

#include "base/Log.h"
#include "common/finance/FinanceProcessor.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Statistics.h"
#include "playfield/core/Counters.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/PlayfieldStates.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

/// The meter counts the credits when the animal's coins arrive.
static void PayPrize(Common::IFinanceProcessor& finance, PlayFieldEntity& animal, int credits) {
  // Finance and the animal get the same prize object, so the coins shown stand for the amount
  // booked.
  auto prize = std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, credits);
  finance.Process(prize, Common::SkuChangeInfo(Common::SkuChangeSource::InLevel), false);
  animal.ReplaceTransactionParticlesReward(prize);
}

namespace Mouse {

MouseRewardInitializeSystem::MouseRewardInitializeSystem(Ref<PlayFieldContext> playField, Ref<LevelCosts> costs)
    : _mice(playField->GetGroup(M::AllOf(M::Mouse).NoneOf(M::Reward))),
      _levelStartCost(float(costs->CurrentValue()->LevelStartCost)) {}
void MouseRewardInitializeSystem::Initialize() {
  // The share below divides by the number of mice.
  if (_mice.IsEmpty()) return;
  // The fraction is dropped: at a start cost of 1000, three mice get 16 each, 48 of the 50. Mice
  // that LeaveOut has taken off no longer count, so the pairing has to run before this.
  int share = int(_levelStartCost * (PercentOfLevelCostAsRewardForMice / float(_mice.Count())));
  for (auto& mouse : _mice) mouse.AddReward(share);
}

CalculateMouseRewardSystem::CalculateMouseRewardSystem(Ref<PlayFieldContext> playField,
                                                       Ref<Common::IFinanceProcessor> finance)
    : _playField(std::move(playField)),
      _finance(std::move(finance)),
      _gone(_playField->GetGroup(M::AllOf(M::Mouse, M::HiddenCard, M::Reward).NoneOf(M::ApplyUndoAction, M::Timer))) {}
void CalculateMouseRewardSystem::Execute() {
  for (auto& mouse : _gone) {
    // A mouse without an animation state, as in a game without views, counts as out of sight and
    // pays at once. One that is still seen keeps its Reward and is asked again on the next
    // Execute.
    bool isStillSeen = mouse.hasCurrentMouseAnimationState() &&
                       mouse.currentMouseAnimationState().Value != Data::Mouse::MouseAnimationState::MOUSE_NONE;
    if (isStillSeen) continue;
    int credits = mouse.reward().Value;
    // Takes the mouse out of _gone, so the next Execute does not pay it again.
    mouse.RemoveReward();
    // The Reward is 0 after an undo. The last received amount then stays as it is, while PayPrize
    // still runs with 0.
    if (credits != 0) {
      _playField->ReplaceMouseRewardReceived(credits);
      Logger().Debug("Hidden card reward - " + std::to_string(credits) + " Credits");
    }
    PayPrize(*_finance, mouse, credits);
  }
}

ReactOnUndoMouseRewardSystem::ReactOnUndoMouseRewardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _restored(_playField->GetGroup(M::AllOf(M::Mouse, M::Reward, M::ApplyUndoAction).NoneOf(M::HiddenCard))) {}
void ReactOnUndoMouseRewardSystem::Execute() {
  for (auto& mouse : _restored) {
    // Zero instead of removal: the mouse can still go through CalculateMouseRewardSystem when it
    // leaves again, but brings nothing.
    mouse.ReplaceReward(0);
    // Takes back the count that PlayCheeseCardSystem added for its cheese.
    _playField->ReplaceMouseWinCheeseCount(Extensions::Counted(*_playField, M::MouseWinCheeseCount) - 1);
  }
}

}  // namespace Mouse

namespace Squirrel {

SquirrelRewardInitializeSystem::SquirrelRewardInitializeSystem(Ref<PlayFieldContext> playField, Ref<LevelCosts> costs)
    : _squirrels(playField->GetGroup(M::AllOf(M::Squirrel).NoneOf(M::Reward))),
      _levelStartCost(float(costs->CurrentValue()->LevelStartCost)) {}
void SquirrelRewardInitializeSystem::Initialize() {
  if (_squirrels.IsEmpty()) return;
  // Cut to whole credits before and after the division: a start cost of 990 gives 49, and two
  // squirrels get 24 each.
  int share = int(_levelStartCost * PercentOfLevelCostAsRewardForSquirrel) / _squirrels.Count();
  for (auto& squirrel : _squirrels) squirrel.AddReward(share);
}

CalculateSquirrelRewardSystem::CalculateSquirrelRewardSystem(Ref<PlayFieldContext> playField,
                                                             Ref<Common::IFinanceProcessor> finance)
    : _finance(std::move(finance)),
      _gone(playField->GetGroup(M::AllOf(M::Squirrel, M::HiddenCard, M::Reward).NoneOf(M::ApplyUndoAction))) {}
void CalculateSquirrelRewardSystem::Execute() {
  for (auto& squirrel : _gone) {
    int credits = squirrel.reward().Value;
    squirrel.RemoveReward();
    // The insert succeeds only for an id that is new. A squirrel that returns with its Reward and
    // leaves again loses the Reward but is not paid.
    if (_paid.insert(squirrel.id().Id).second) PayPrize(*_finance, squirrel, credits);
  }
}

}  // namespace Squirrel

namespace Frog::Reward {

void FrogRewardInitializeSystem::Initialize() {
  auto* frog = _playField->frogEntity();
  if (!frog || !_deal->FrogProperty) return;
  // A prize of 0 adds no Reward, and the filter below then never lets the frog through.
  if (int prize = Map::Data::LevelCost::GetFrogReward(*_costs, _deal->FrogProperty->PrizeType)) frog->AddReward(prize);
}

CalculateFrogRewardSystem::CalculateFrogRewardSystem(Ref<PlayFieldContext> playField,
                                                     Ref<Common::IFinanceProcessor> finance)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::FrogState).Added()}), _finance(std::move(finance)) {}
bool CalculateFrogRewardSystem::Filter(PlayFieldEntity& frog) {
  return !_isPaid && frog.isFrog() && frog.hasReward() && frog.frogState().Value == Data::Frog::FrogState::Removed;
}
void CalculateFrogRewardSystem::Execute(EntitySpan<PlayFieldEntity> frogs) {
  // The frog keeps its Reward, so this flag alone stops a second payment if it reaches Removed
  // again.
  _isPaid = true;
  PayPrize(*_finance, frogs[0], frogs[0].reward().Value);
}

}  // namespace Frog::Reward

}  // namespace Features::Playfield
