#include "events/leagues/screen/MasterLeagueViewModel.h"

namespace Features::MasterLeagues {

Ref<IDisposable> MasterLeagueViewModel::SetView(MasterLeagueStateView& view) {
  ResetView();
  _view = view;
  _currentSelectedTab = MasterLeaguesTabType::MastersLeague;
  PassOn(view.OkClicked, OkButtonClicked);
  PassOn(view.LeagueStatusArea().PlayButtonArea().PlayButtonClicked, PlayButtonClicked);
  PassOn(view.RewardsArea().CollectButtonClicked, CollectButtonClicked);
  _presses.push_back(view.TabClicked.Subscribe(this, &MasterLeagueViewModel::SelectTab));
  return _versionedDisposing.GetDisposable([self = Self(this)] { self->ResetView(); });
}

void MasterLeagueViewModel::PassOn(Event<>& from, const Event<>& to) {
  _presses.push_back(from.Subscribe(this, [this, &to] {
    if (!_areButtonsLocked) to();
  }));
}

void MasterLeagueViewModel::ResetView() {
  _areButtonsLocked = _areTabsLocked = true;
  _areParticlesPaused = false;
  _presses.clear();
  _view = nullptr;
}

void MasterLeagueViewModel::SelectTab(MasterLeaguesTabType tab) {
  if (_areTabsLocked) return;
  _currentSelectedTab = tab;
  _view->UpdateTabsIsActive(tab);
  TabClicked(tab);
}

void MasterLeagueViewModel::StartRewardsParticles() const {
  if (_view && !_areParticlesPaused) _view->StartRewardsParticles();
}
void MasterLeagueViewModel::StopRewardsParticles() const {
  if (_view) _view->StopRewardsParticles();
}
void MasterLeagueViewModel::PauseRewardsParticles() {
  _areParticlesPaused = true;
  StopRewardsParticles();
}

}  // namespace Features::MasterLeagues
