#include "events/pass/tutorials/MissionsTutorialStatusProvider.h"

namespace Features::Missions {

void MissionsTutorialStatusProvider::Init() {
  auto& notifier = *_use.Notifier;
  _subscriptions.push_back(notifier.BadgeShown.Subscribe(this, [this] {
    _isBadgeShown = true;
    UpdateTutorialRequests();
  }));
  _subscriptions.push_back(notifier.BadgeHidden.Subscribe(this, [this] { _isBadgeShown = false; }));
  _subscriptions.push_back(notifier.ConfigUpdated.Subscribe(this, [this] { UpdateTutorialRequests(); }));
  _subscriptions.push_back(_use.Tutorials->OnUpdated.Subscribe(this, [this](auto&) { UpdateTutorialRequests(); }));
}

void MissionsTutorialStatusProvider::Dispose() {
  _subscriptions.clear();
  _isBadgeShown = false;
}

FarmerPassTutorialType MissionsTutorialStatusProvider::TutorialType() const {
  using enum FarmerPassTutorialType;
  if (!_isBadgeShown || !_use.Lessons->IsOn) return None;
  auto& shown = _use.Tutorials->Get()->TutorialFlags;
  if (!shown || !shown->TutorialFarmerPassPopupShown) return Freemium;
  bool isPremiumDue =
      !shown->TutorialFarmerPassHighlightPremiumMilestonesAndGoldenTicketCompleted && _use.Trail->IsPremiumValid();
  return isPremiumDue ? Premium : None;
}

void MissionsTutorialStatusProvider::UpdateTutorialRequests() const {
  if (auto type = TutorialType(); type != FarmerPassTutorialType::None) TutorialRequested(type);
}

}  // namespace Features::Missions
