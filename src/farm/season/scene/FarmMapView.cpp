#include "farm/season/scene/FarmMapView.h"

#include "engine/scene/LinkFields.h"

namespace Features::Farm {

void FarmMapView::Describe(Fields<FarmMapView>& f) {
  f("_areas", &FarmMapView::Areas);
  f("_cameraBounds", &FarmMapView::CameraBounds);
  f("_nearestSize", &FarmMapView::NearestSize);
}

void FarmDecoAreaView::SetInitialState() {
  for (auto& item : FarmItemViews()) item->SetItemAnimation(InitialAnimationName);
}

void FarmDecoAreaView::SetStageCompleted(int decoId) {
  if (auto* item = GetItem(decoId)) item->SetItemAnimation(FinalAnimationName);
}

void FarmDecoAreaView::SetAllStagesCompleted() {
  for (auto& item : FarmItemViews()) item->SetItemAnimation(FinalAnimationName);
}

Task<> FarmDecoAreaView::AnimateStageComplete(int decoId, CancellationToken token) {
  auto* item = GetItem(decoId);
  return item ? item->AnimateTransition(TransitionAnimationName, FinalAnimationName, std::move(token)) : Task<>();
}

}  // namespace Features::Farm
