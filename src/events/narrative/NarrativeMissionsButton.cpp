/*
 * Sets up the narrative button as the missions popup opens, then keeps its bell and the story's
 * skin current. How far this goes depends on the art: without it the button is initialized with
 * false, and only the listener for new art remains.
 */
#include "events/narrative/NarrativeMissionsButton.h"

namespace Features::Narrative {

using namespace Common;

Task<> NarrativeMissionsPopupControllerImplementation::OnInitialize(CancellationToken) {
  // Comes before the early return, so that art which arrives while the popup is open still reaches
  // the icons.
  Listen(_use.Holder->NarrativeAssetsUpdated, [this] { UpdateNarrativeIcons(); });
  bool isLoaded = _use.Holder->IsFeatureLoaded();
  _use.Popup->InitializeNarrativeButton(isLoaded && !_use.Event->IsExpiredEventDisposed() &&
                                        _use.State->IsFeatureEnabled());
  if (!isLoaded) return {};
  UpdateNarrativeIcons();
  Listen(_use.Record->OnUpdated, [this](const RepositoryUpdateReason&) { UpdateNarrativeBell(); });
  Listen(_use.SkinRequests->DataApplyRequested, [this](auto& views) { ApplyConfigToDynamicViews(views); });
  UpdateNarrativeBell();
  return {};
}

void NarrativeMissionsPopupControllerImplementation::UpdateNarrativeIcons() const {
  auto views = _use.Popup->GetDynamicViews(SkuId::NarrativeEnergy);
  views.push_back(_use.Button->DynamicView());
  ApplyConfigToDynamicViews(views);
}

void NarrativeMissionsPopupControllerImplementation::ApplyConfigToDynamicViews(
    const NarrativeDynamicDataObserver::Views& views) const {
  for (auto& view : views) {
    // A link may have lost its view, hence the check before it is dereferenced.
    if (view) _use.Skins->ApplyDynamicView(_use.Holder->BadgeConfig(), *view);
  }
}

}  // namespace Features::Narrative
