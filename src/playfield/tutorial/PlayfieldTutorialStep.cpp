#include "playfield/tutorial/PlayfieldTutorialStep.h"

#include "base/WhenAll.h"
#include "common/player/queries/CropQueries.h"
#include "ecs/components/CardViews.h"
#include "playfield/views/cards/CardView.h"

namespace Common::Tutorial {

void PlayfieldTutorialStep::CreateTutorialActions() {
  Prewarm(Actions().Glow, Actions().Text, Actions().StaticArrow, Actions().ScreenButton);
}

Task<> PlayfieldTutorialStep::PrewarmTutorialActions(CancellationToken token) {
  std::vector<Task<>> loading;
  for (auto& prewarm : std::exchange(_prewarming, {})) loading.push_back(prewarm(token));
  return WhenAll(std::move(loading));
}

MainMapLevelNumber PlayfieldTutorialStep::CurrentLevel() const { return GetCurrentLevel(*_step.Player->Get()); }

MainMapLevelNumber PlayfieldTutorialStep::LatestLevel() const {
  return GetLatestLevel(*_step.Crops->Get(), *_step.Player->Get());
}

bool PlayfieldTutorialStep::IsMainDealOfProgressLevel() const {
  return _step.Start->IsProgressLevel() && !_step.Deal->UsesAlternativeLevel;
}

bool PlayfieldTutorialStep::IsUnwonFirstLevel(std::int32_t Features::Map::Data::TutorialLevelData::* firstLevel) const {
  if (!_step.Start->IsProgressLevel() || !_step.FirstLevels->HasValue()) return false;
  if (CurrentLevel().Index() != (*_step.FirstLevels->CurrentValue()).*firstLevel) return false;
  auto played = TryGetPlayerLevelProperty(*_step.Crops->Get(), _step.Player->Get()->LevelIndex);
  return played && played->NumWon < 1;
}

bool PlayfieldTutorialStep::IsAlone() const { return _step.Overlay->OpenPrompts == 0; }

bool PlayfieldTutorialStep::IsTrayCardPlaced() const {
  using M = PlayFieldMatcher;
  return !World().GetGroup(M::AllOf(M::TrayCard, M::PlacedOnCurrentTrayPos)).IsEmpty();
}

Task<> PlayfieldTutorialStep::WaitForTrayCardPlaced(CancellationToken token) {
  return WaitUntil([this] { return IsTrayCardPlaced() && IsAlone(); }, std::move(token));
}

Task<> PlayfieldTutorialStep::WaitForIntroEnd(CancellationToken token) {
  auto isOver = [this] { return !World().hasUnfoldStatesQueue() && !World().hasPlayFieldUnfold(); };
  co_await WaitUntil([this, isOver] { return isOver() && IsAlone(); }, token);
}

Task<bool> PlayfieldTutorialStep::WaitForMoment(std::function<bool()> hasCome, CancellationToken token) {
  co_await WaitUntil([&] { return World().isRequestFinish() || (IsAlone() && hasCome()); }, token);
  co_return !World().isRequestFinish();
}

Task<bool> PlayfieldTutorialStep::WaitForWin(CancellationToken token) {
  co_await WaitUntil([this] { return World().isRequestFinish(); }, token);
  co_return World().isPlayfieldCleared();
}

Task<> PlayfieldTutorialStep::StoreWhenWon(bool ITutorialDataPart::* flag, CancellationToken token) {
  if (co_await WaitForWin(token)) Store(flag);
}

void PlayfieldTutorialStep::Store(bool ITutorialDataPart::* flag) {
  Update(*_step.Tutorials, [flag](ITutorialDataPart& tutorials) { tutorials.*flag = true; });
}

Engine::Node& PlayfieldTutorialStep::NodeOf(PlayFieldEntity& card) { return card.cardView().View->Owner(); }

}  // namespace Common::Tutorial
