/*
 * Generates deals and has simulated games played on them until one is accepted or a limit is
 * reached. Each generation starts from a fresh copy of the original level, gets its card values,
 * and goes through a pre-check and then the check against the bounds. All steps share the one
 * working deal in _world, so RunningForResult returns whatever the last generation left there,
 * accepted or not. The games themselves run in the child world, which is started before any work
 * is handed to it.
 */
#include "playfield/simulator/PlayfieldSimulatorBase.h"

#include <fmt/format.h>

#include "playfield/card-generator/ICardGenerator.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelEndRecords.h"

namespace Features::Playfield::Simulator {

PlayfieldSimulatorBase::PlayfieldSimulatorBase(SimulatorWorld world, Ref<Data::LevelEndedData> levelEndedData)
    : _world(std::move(world)), _levelEndedData(std::move(levelEndedData)) {}

Task<> PlayfieldSimulatorBase::OnInitialize(PlayfieldSimulatorBaseArgs args, CancellationToken token) {
  // Must come first: Args() reads this member, and the parameter is empty after the move.
  _playfieldSimulatorArgs = std::move(args);
  _levelFeatures = Data::Extensions::GetLevelFeatures(*Args().OriginalLevelProperty);
  _world.Deal->CopyFrom(*Args().OriginalLevelProperty);
  _playfieldEcsSimulator = Children().Create(_world.Create);
  return _playfieldEcsSimulator->Initialize(Args().PlayfieldEcsSimulatorArgs, std::move(token));
}

Task<Ref<Data::LevelPropertyBase>> PlayfieldSimulatorBase::RunningForResult(CancellationToken token) {
  using Clock = std::chrono::steady_clock;
  auto start = Clock::now();
  // A copy, not a reference: the statistics belong to the caller and keep growing, so the report
  // and SimulatorDecksUsed take only the difference made by this run.
  auto before = Statistics();
  bool isGood = false;
  co_await World().Execute();
  co_await World().RunOnEcs([&](const CancellationToken& running) { isGood = RunAllSimulations(running); }, token);

  int generations = Statistics().NumberOfGenerations - before.NumberOfGenerations;
  auto report = fmt::format("overall time - {:.1f} ms, simulation runs - {}",
                            std::chrono::duration<double, std::milli>(Clock::now() - start).count(),
                            Statistics().NumberOfSimulations - before.NumberOfSimulations);
  if (isGood) {
    Logger().Debug(fmt::format("Generation #{} - succeed, {}", generations, report));
  } else {
    Logger().Error(fmt::format("All generations failed, last is Generation #{}, {}", generations, report),
                   _generatorFailure);
  }
  _levelEndedData->SimulatorDecksUsed = generations;
  co_return _world.Deal;
}

bool PlayfieldSimulatorBase::RunAllSimulations(const CancellationToken& token) {
  int failedPreChecks = 0, generations = 0;
  // A failed pre-check counts against both limits, while a generator failure or a deal refused by
  // IsGoodDeal counts only against the generations. So 100 failed pre-checks end the search even
  // if 100 generations are left.
  while (failedPreChecks < MaxNumberOfSimulationsPreChecks && generations < MaxNumberOfGenerations) {
    token.ThrowIfCancelled();
    ++generations;
    if (!GenerateCards()) continue;
    if (!PreCheckLevel(token)) {
      ++failedPreChecks;
    } else if (IsGoodDeal(token)) {
      ++Statistics().NumberOfUniqueLevels;
      return true;
    }
  }
  // Only a failure of the last generation is still set here, as GenerateCards clears it each time.
  // Without this step the returned deal could hold cards without a value.
  if (_generatorFailure) CompleteCards();
  return false;
}

bool PlayfieldSimulatorBase::GenerateCards() {
  _world.Deal->CopyFrom(*Args().OriginalLevelProperty);
  ++Statistics().NumberOfGenerations;
  _generatorFailure = nullptr;
  try {
    _world.Generator->GenerateCards(*_world.Deal);
  } catch (const Error&) {
    // Only an Error means that this deal did not work out; other exceptions leave the search.
    // PrepareLevel runs in both cases, because a failed deal may still be the one that is
    // returned.
    _generatorFailure = std::current_exception();
  }
  Data::Extensions::PrepareLevel(*_world.Deal);
  return !_generatorFailure;
}

void PlayfieldSimulatorBase::CompleteCards() {
  for (auto* cards : {&_world.Deal->Playfield, &_world.Deal->Stack}) {
    for (auto& card : *cards) {
      if (card.GroupIndex >= 0 && !Data::Extensions::IsCardValid(card)) {
        _world.Generator->GenerateCardProperty(*_world.Deal, card);
      }
    }
  }
}

/// Codes and challenges could ask for cards that there are not: with wild cards the deal must be won.
bool PlayfieldSimulatorBase::PreCheckLevel(const CancellationToken& token) {
  // Levels without codes or challenges spend no game here and so can never use up the limit of
  // failed pre-checks.
  if (!_levelFeatures.HasCodeBreaker && !_levelFeatures.HasChallenge) return true;
  return StartSimulation(SimulatorStrategy::Base, token, true).IsSucceed;
}

bool PlayfieldSimulatorBase::IsGoodDeal(const CancellationToken& token) {
  auto result = StartSimulation(SimulatorStrategy::Base, token);
  if (!IsLevelHaveAllBoundConstraints() && !IsResultGoneBeyondAnyBounds(result, 0)) return true;
  // The LowerBound games are played only if the UpperBound ones have passed, which saves up to
  // four games on a bad deal.
  return SimulateWithIncreasedBoundTolerance(SimulatorStrategy::UpperBound, token) &&
         SimulateWithIncreasedBoundTolerance(SimulatorStrategy::LowerBound, token);
}

SimulatorResultEvent PlayfieldSimulatorBase::StartSimulation(const SimulatorStrategy& strategy,
                                                             const CancellationToken& token, bool simulateWithWilds) {
  *_world.Strategy = strategy;
  // Has to follow the assignment above, which overwrites the whole strategy, this flag included.
  _world.Strategy->SimulateWithWilds = simulateWithWilds;
  auto result = _playfieldEcsSimulator->SimulateOnEcs(token);
  // A cancelled or failed game throws before this point and is not counted.
  ++Statistics().NumberOfSimulations;
  return result;
}

bool PlayfieldSimulatorBase::SimulateWithIncreasedBoundTolerance(const SimulatorStrategy& strategy,
                                                                 const CancellationToken& token) {
  int failed = 0;
  // The second miss ends the loop, so two bad games at the start cost only two runs. One miss in
  // four still passes.
  for (int run = 0; run < MaxNumberOfBoundSimulations && failed < MaxNumberOfFailedBoundSimulations; ++run) {
    failed += !IsResultGoneBeyondAnyBounds(StartSimulation(strategy, token), 1);
  }
  return failed < MaxNumberOfFailedBoundSimulations;
}

bool PlayfieldSimulatorBase::IsResultGoneBeyondAnyBounds(const SimulatorResultEvent& result, int tolerance) const {
  int board = result.NumberOfPlayfieldCardsOnEnd, stack = result.NumberOfStackCardsOnEnd;
  // With SimulateBoundStack 3 and tolerance 1, a cleared board with 4 stack cards left passes, one
  // with 5 does not. A bound of -1 can't be met at tolerance 0, but at tolerance 1 it allows 0
  // cards.
  return (board == 0 && stack <= _world.Deal->SimulateBoundStack + tolerance) ||
         (stack == 0 && board <= _world.Deal->SimulateBoundPlayfield + tolerance) || result.IsBombFinished;
}

bool PlayfieldSimulatorBase::IsLevelHaveAllBoundConstraints() const {
  return _world.Deal->SimulateBoundStack != -1 && _world.Deal->SimulateBoundPlayfield != -1;
}

}  // namespace Features::Playfield::Simulator
