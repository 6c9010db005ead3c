/*
 * Opens the progress view under a parent, moves it to the badge from the payload, shows the unseen
 * progress and then saves it as displayed. The horizontal variant changes the parent and the
 * animation but keeps this order.
 */
#include "events/pass/map/MissionsProgressController.h"

#include "events/pass/views/MissionsProgressView.h"

namespace Features::Missions {

Task<> MissionsProgressController::Running(CancellationToken token) {
  auto view = co_await OpenView<MissionsProgressView>("MissionsProgress", GetParent(), token);
  view->Owner().SetWorldPosition(Payload()->WorldPosition());
  co_await ShowProgress(*view, _missions->GetMissionsWithProgressToShow(), token);
  // Comes after the await: if showing is cancelled by an exception, the progress remains unseen.
  _updater->SaveDisplayedProgress();
}

Task<> MissionsProgressController::ShowProgress(MissionsProgressView& view, const MissionList& missions,
                                                CancellationToken token) {
  return view.ShowProgress(missions, std::move(token));
}

Task<> MissionsHorizontalProgressController::ShowProgress(MissionsProgressView& view, const MissionList& missions,
                                                          CancellationToken token) {
  return view.ShowHorizontalProgress(missions, std::move(token));
}

}  // namespace Features::Missions
