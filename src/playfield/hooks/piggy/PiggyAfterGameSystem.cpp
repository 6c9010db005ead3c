/*
 * Runs the piggy's step at the end of a level. The balance is noted at the start, and a finish
 * request asks the server for a calculated one. The start event then leads either straight to the
 * end or through the sequence, where balances and a request are written to the PlayField and the
 * view system's completed flag is awaited. Both ways meet in FinishPiggySequence.
 */
#include "playfield/hooks/piggy/PiggyAfterGameSystem.h"

#include <fmt/format.h>

#include "base/UpperCase.h"
#include "ecs/components/MetaFeatures.h"
#include "framework/states/StateMirrorEvent.h"

namespace Features::Playfield::Piggy {

// The base is initialised before _use, so it reads PlayField while needs is still whole.
PiggyAfterGameSystem::PiggyAfterGameSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {PlayFieldMatcher::AllOf(PlayFieldMatcher::RequestFinish).Added()}),
      _use(std::move(needs)) {}

void PiggyAfterGameSystem::Initialize() {
  _use.Status->UpdatePiggyPlayfieldStatus(true);
  // Later comparisons measure against this number, so it must be read before the level's savings
  // arrive.
  _balanceOnLevelStart = _use.Progress->Get()->Balance;
}

Task<> PiggyAfterGameSystem::UpdateCalculatedBalanceFromServer() {
  _calculatedBalanceOnLevelEnd = co_await _use.Service->GetCalculatedBalance(ToUpperAscii(_use.Start->LevelEndEventUid),
                                                                             *_use.LevelEnded, DisposeCancellation());
}

// Returns true as soon as the sequence is started; its end is told by a separate event.
bool PiggyAfterGameSystem::HandleEvent(const ControllerEvent& event) {
  if (!event.As<Common::PiggyLevelEndAnimationStartEvent>()) return false;
  if (auto* reason = ReasonToSkip()) {
    Logger().Debug(reason);
    FinishPiggySequence();
  } else {
    RunPiggySequence().Forget();
  }
  return true;
}

const char* PiggyAfterGameSystem::ReasonToSkip() const {
  if (!_use.Status->WereAssetsLoaded) return "Piggy assets were not loaded in time. Piggy won't be displayed";
  if (_use.LevelEnded->TotalReward < 1) return "Total reward is 0 - savings weren't added";
  // A full piggy is skipped only if nothing was added: 500 at the start and 500 now is skipped,
  // while 480 filled up to 500 is shown.
  if (auto record = _use.Progress->Get(); record->IsCapReached && record->Balance == _balanceOnLevelStart) {
    return "Piggy balance wasn't changed during level, while Piggy was maxed";
  }
  return nullptr;
}

// Prefers the pushed balance when it has grown. With 100 at the start and still 100 now, a
// calculated 130 is used; if that answer isn't there yet, the result is 0 and the board stays
// away.
std::int32_t PiggyAfterGameSystem::GetTargetBalance() {
  if (auto pushed = _use.Progress->Get()->Balance; pushed > _balanceOnLevelStart) return pushed;
  Logger().Warning("Piggy balance update message wasn't received in time");
  return _calculatedBalanceOnLevelEnd;
}

void PiggyAfterGameSystem::CalculateAndApplySavingsDifference() {
  Logger().Debug(fmt::format("Balance on level start: {}", _balanceOnLevelStart));
  auto target = GetTargetBalance();
  if (target <= _balanceOnLevelStart) {
    return Logger().Debug("Added savings amount is unknown. Savings board won't be shown");
  }
  Logger().Debug(
      fmt::format("Savings were added. Previous balance: {}. New Balance: {}", _balanceOnLevelStart, target));
  // The board needs both balances. They are written before the sequence is requested, so the view
  // system finds them when it starts.
  _use.PlayField->ReplacePiggyInitialBalance(_balanceOnLevelStart);
  _use.PlayField->ReplacePiggyTargetBalance(target);
}

Task<> PiggyAfterGameSystem::RunPiggySequence() {
  CalculateAndApplySavingsDifference();
  _use.PlayField->isRequestPiggySequence(true);
  co_await WaitUntil([this] { return _use.PlayField->isPiggySequenceCompleted(); }, DisposeCancellation());
  FinishPiggySequence();
}

void PiggyAfterGameSystem::FinishPiggySequence() {
  // Holds on to the system, because whoever hears the event may end the level while _use is still
  // needed below.
  auto keep = Self(this);
  BubbleEvent(StateMirrorEvent(*this, Common::PiggyLevelEndAnimationEndEvent()));
  _use.Status->UpdatePiggyPlayfieldStatus(false);
  _use.Service->RequestUpdatePiggyStatus();
}

}  // namespace Features::Playfield::Piggy
