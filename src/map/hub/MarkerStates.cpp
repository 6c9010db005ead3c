#include "map/hub/MarkerStates.h"

#include "common/player/queries/CropQueries.h"

namespace Features::Hub {

Task<> FinishLevelMapState::OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken) {
  if (payload->OldStarsCount == -1) return {};
  auto played = Common::TryGetPlayerLevelProperty(*_crops->Get(), payload->OldCropLevelIndex);
  if (played) _newStars = int(played->NumStars) - payload->OldStarsCount;
  return {};
}

Task<StackInstruction> FinishLevelMapState::RunningForResult(CancellationToken token) {
  constexpr double kSecondsPerStar = 0.5;
  if (_newStars > 0) co_await Delay(_newStars * kSecondsPerStar, token);
  co_return GoBack();
}

Task<StackInstruction> PlayerMarkerStateImplementation::RunningForResult(CancellationToken token) {
  if (_badge && _badge->HasPlayerReachedBadge()) {
    co_await _badge->MoveFromBadge(Children(), Payload(), token);
  } else if (Payload().CropLevelIndex.CropIndex <= Common::GameConstants::GetLastIntegratedCrop()) {
    co_await Children().Run(_jump, Payload().LevelPosition, {.Token = token});
  }
  co_return GoBack();
}

Task<> PlayerMarkerAndLevelProposalStateImplementation::OnInitialize(CancellationToken) {
  auto level = _places->GetLevelProposal(_places->LatestLevel(), false);
  level.NeedSkipProposalPopup = false;
  // The next state takes this one's place: a proposal that goes back would be made again for ever.
  StackInstruction states;
  states.Many = {GoTo(_proposal).Forward().WithPayload(level.Copy()), GoTo(_marker).WithPayload(level)};
  Complete(std::move(states));
  return {};
}

}  // namespace Features::Hub
