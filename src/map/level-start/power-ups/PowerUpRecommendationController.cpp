#include "map/level-start/power-ups/PowerUpRecommendationController.h"

#include "map/level-start/api/LevelStartFlags.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

namespace Features::PowerUps {

using namespace Playfield::Data;

bool PowerUpRecommendationController::IsEnabled() const {
  return _flags->IsActiveFeature(Common::FeaturesID::PowerUpRecommendations);
}

void PowerUpRecommendationController::OnLevelStarting(const Playfield::RequestPlayfieldStatePayload& request) {
  _inPlay = {request.StartLevelConfig.LevelType, *request.LevelIndex};
}

void PowerUpRecommendationController::LevelLose(const PlayedLevel& level) {
  if (IsEnabled()) ++_losses[level];
}

void PowerUpRecommendationController::ResetLevelLoseProgress(const PlayedLevel& level) {
  if (IsEnabled()) _losses.erase(level);
}

PowerUpsType PowerUpRecommendationController::GetRecommendedPowerUp(const PowerUpsSet& offer,
                                                                    const LevelPropertyBase& deal,
                                                                    const PlayedLevel& level) const {
  using enum PowerUpsType;
  auto losses = _losses.find(level);
  if (!IsEnabled() || losses == _losses.end() || losses->second < MaxCountOfLoseLevel) return Undefined;

  const std::pair<PowerUpsType, bool> bestFirst[] = {
      {RemoveValueChanger, true},
      {RemoveCodeBreaker, true},
      {RemoveSuicide, true},
      {WildDrop, !Extensions::IsAllBoneRewardsCollected(deal.RestoredBoneRewards.get())},
      {RemoveCardsAtStart, Extensions::GetLevelFeatures(deal).HasLadder},
      {ClearPlayables, int(deal.Playfield.size()) >= CardAmountForWindmill},
      {WildDrop, true},
  };
  for (auto [type, helps] : bestFirst) {
    if (helps && std::ranges::count(offer, type)) return type;
  }
  return Undefined;
}

}  // namespace Features::PowerUps
