#include "farm/glade/states/RootGladeStateImplementation.h"

#include "farm/glade/rules/GladePrizes.h"

namespace Features::GoldenGlade {

using Common::RootGladeStatePayload;

std::vector<StackEntry> RootGladeStateMachineStackBuilder::GetChainOfStates(const RootGladeStatePayload& payload) {
  using StateMachineTools::GoTo;
  auto idle = GoTo(_use.Idle).WithoutPayload();
  if (payload.IsFromMap()) return {idle, GoTo(_use.Show).WithoutPayload()};
  if (!payload.IsAfterWin()) return {idle};
  auto& won = payload.OldCropGladeIndex;
  return {idle, GoTo(_use.Pyramid).WithPayload(won), GoTo(_use.Row).WithPayload(won),
          GoTo(_use.Level).WithPayload(won)};
}

Task<std::vector<StackEntry>> RootGladeStateImplementation::OpenScreen(RootGladeStatePayload payload,
                                                                       CancellationToken token) {
  co_await Children().Run(_use.Data, payload, {.Token = token});
  token.ThrowIfCancelled();
  payload = ForShownPage(payload);
  co_await Children().Run(_use.View, payload, {.Token = token});
  token.ThrowIfCancelled();
  Children().Run(_use.Badges, {}, {.Token = token}).Forget();
  co_return _use.Chain->GetChainOfStates(payload);
}

/// A win is celebrated on its own pyramid only. A prize that is still due there, because the game was closed or the
/// level left another way, is celebrated as if its row had just been won.
RootGladeStatePayload RootGladeStateImplementation::ForShownPage(RootGladeStatePayload payload) const {
  int crop = _use.Progress.ShownCrop();
  if (payload.IsAfterWin() && payload.OldCropGladeIndex.CropIndex == crop) return payload;
  if (auto level = GetLevelOfDuePrize(*_use.Progress.Crops->Get(), crop))
    return RootGladeStatePayload::ExitFromPlayfieldAfterWin(*level);
  return payload.IsAfterWin() ? RootGladeStatePayload::ExitFromPlayfield() : payload;
}

}  // namespace Features::GoldenGlade
