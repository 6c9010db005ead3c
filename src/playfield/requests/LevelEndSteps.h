#pragma once
#include "base/JoinTable.h"
#include "framework/states/StateMachineTools.h"
#include "playfield/requests/LevelEndEvents.h"

namespace Features::Playfield {

/// The ways in which a level ends, as bits.
namespace LevelEnding {
enum : unsigned { Won = 1, Lost = 2, Abandoned = 4, Bomb = 8, CodeBreaker = 16 };
inline constexpr unsigned AnyLoss = Lost | Abandoned | Bomb | CodeBreaker;
}  // namespace LevelEnding

struct ILevelEndStep {
  virtual ~ILevelEndStep() = default;
  /// The state of this step. It goes back when it is over, and the next one follows.
  virtual StackEntry Enter(const FinishPlayfieldEvent& finish) const = 0;
};

struct LevelEndRow {
  std::string_view Name;
  unsigned Endings;
};

/// The states that follow the end of play, in their order, and after which endings each of them runs.
struct LevelEndSteps {
  using Entry = ILevelEndStep;
  static constexpr LevelEndRow Rows[] = {
      {"RecordWin", LevelEnding::Won},
      {"WaitForAllAnimationEnd", LevelEnding::Won | LevelEnding::CodeBreaker},
      {"CodeBreakerPopup", LevelEnding::CodeBreaker},
      {"TournamentRemainingStackCardTutorial", LevelEnding::Won},
      {"AfterGame", LevelEnding::Won},
      {"Explode", LevelEnding::AnyLoss},
      {"Piggy", LevelEnding::Won | LevelEnding::Lost | LevelEnding::Abandoned},
      {"WinStreak", LevelEnding::Won | LevelEnding::Abandoned},
      {"Fade", LevelEnding::Won | LevelEnding::AnyLoss},
      {"BombPopup", LevelEnding::Bomb},
      {"WinFinish", LevelEnding::Won},
      {"LoseFinish", LevelEnding::AnyLoss},
  };
};

/// The step that runs a TState. Its payload is what a static TState::PayloadFor(finish) gives, else the finish event
/// where the state takes that, else an empty one.
template <class TState>
class LevelEndStep : public ILevelEndStep {
 public:
  explicit LevelEndStep(Factory<TState> state) : _state(std::move(state)) {}
  StackEntry Enter(const FinishPlayfieldEvent& finish) const override {
    auto state = StateMachineTools::GoTo(_state);
    if constexpr (requires { TState::PayloadFor(finish); }) {
      return state.WithPayload(TState::PayloadFor(finish));
    } else if constexpr (std::is_same_v<typename TState::ArgsType, FinishPlayfieldEvent>) {
      return state.WithPayload(finish);
    } else {
      return state.WithPayload({});
    }
  }

 private:
  Factory<TState> _state;
};

/// Binds the state, and its step under the row.
template <class TState>
void BindLevelEndStep(Container& container, JoinPlace<LevelEndSteps> row) {
  container.Bind<TState>();
  container.Bind<LevelEndStep<TState>>().Transient().template Joins<LevelEndSteps>(row);
}

}  // namespace Features::Playfield
