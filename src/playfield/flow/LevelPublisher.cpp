/*
 * Hands the request and the deal of a level to shared holders and attaches each binding to the
 * scope passed in, which ends it with the level.
 */
#include "playfield/flow/LevelPublisher.h"

namespace Features::Playfield {

void LevelPublisher::PublishRequest(const RequestPlayfieldStatePayload& request, ControllerResources& scope) {
  auto publish = [&scope](auto& holder, auto value) {
    // A null value is skipped: its holder gets nothing and the scope has nothing to take back.
    if (value) scope.Attach(holder->GetDisposableFromBindObject(std::move(value)));
  };
  publish(_use.LevelIndex, request.LevelIndex);
  // Copied to the heap, so the holder doesn't depend on the request's lifetime.
  publish(_use.Start, std::make_shared<Data::StartLevelConfig>(request.StartLevelConfig));
  publish(_use.ExitStates, request.PlayfieldExitStates);
  publish(_use.ProgressCosts, request.ProgressLevelCostData);
  publish(_use.Tutorials, request.TutorialLevelData);
  publish(_use.Tournament, std::make_shared<Data::TournamentLevelData>(request.TournamentLevelData));
  publish(_use.EndBehaviour, std::make_shared<Finish::FinishLevelEndBehaviour>());
  _use.Costs->ChangeValue(request.LevelCostByMode);
}

void LevelPublisher::PublishDeal(Ref<Data::LevelPropertyBase> deal, ControllerResources& scope) {
  scope.Attach(_use.Deal->GetDisposableFromBindObject(std::move(deal)));
  *_use.HelpingHand = Data::HelpingHand::HelpingHandSettings::Default();
}

}  // namespace Features::Playfield
