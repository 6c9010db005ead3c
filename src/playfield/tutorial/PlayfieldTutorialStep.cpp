#include "playfield/tutorial/PlayfieldTutorialStep.h"

#include "base/WhenAll.h"
#include "common/player/queries/CropQueries.h"
#include "ecs/components/CardViews.h"
#include "playfield/views/cards/CardView.h"

namespace Common::Tutorial {

Task<> PlayfieldTutorialStep::PrewarmTutorialActions(CancellationToken token) {
  std::vector<Task<>> loading;
  for (auto& prewarm : std::exchange(_prewarming, {})) loading.push_back(prewarm(token));
  return WhenAll(std::move(loading));
}

Task<> PlayfieldTutorialStep::OnInitializeTutorial(Ref<PlayFieldContext> playField, CancellationToken) {
  _playfieldContext = std::move(playField);
  return {};
}

MainMapLevelNumber PlayfieldTutorialStep::CurrentLevel() const { return GetCurrentLevel(*_step.Player->Get()); }

MainMapLevelNumber PlayfieldTutorialStep::LatestLevel() const {
  return GetLatestLevel(*_step.Crops->Get(), *_step.Player->Get());
}

bool PlayfieldTutorialStep::IsMainDealOfProgressLevel() const {
  return _step.Start->IsProgressLevel() && !_step.Deal->UsesAlternativeLevel;
}

Task<> PlayfieldTutorialStep::WaitForTrayCardPlaced(CancellationToken token) {
  using M = PlayFieldMatcher;
  auto landed = World().GetGroup(M::AllOf(M::TrayCard, M::PlacedOnCurrentTrayPos));
  return WaitUntil([landed] { return !landed.IsEmpty(); }, std::move(token));
}

Task<> PlayfieldTutorialStep::WaitForIntroEnd(CancellationToken token) {
  co_await WaitUntil([this] { return !World().hasUnfoldStatesQueue() && !World().hasPlayFieldUnfold(); }, token);
}

Task<> PlayfieldTutorialStep::StoreWhenWon(bool ITutorialDataPart::* flag, CancellationToken token) {
  co_await WaitUntil([this] { return World().isRequestFinish(); }, token);
  if (World().isPlayfieldCleared()) Store(flag);
}

void PlayfieldTutorialStep::Store(bool ITutorialDataPart::* flag) {
  Update(*_step.Tutorials, [flag](ITutorialDataPart& tutorials) { tutorials.*flag = true; });
}

Engine::Node& PlayfieldTutorialStep::NodeOf(PlayFieldEntity& card) { return card.cardView().View->Owner(); }

}  // namespace Common::Tutorial
