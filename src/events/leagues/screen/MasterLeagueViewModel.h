#pragma once
#include "events/leagues/views/MasterLeagueStateView.h"
#include "framework/controllers/ObjectHolder.h"

namespace Features::MasterLeagues {

/// Stands between the popup and the states around it: passes presses on while they are allowed, and knows the tab.
class MasterLeagueViewModel : public Object {
 public:
  Event<MasterLeaguesTabType> TabClicked;
  Event<> OkButtonClicked, PlayButtonClicked, CollectButtonClicked;

  /// The masters' tab is the selected one then. Disposing the result forgets the view, unless there is a newer one.
  [[nodiscard]] Ref<IDisposable> SetView(MasterLeagueStateView& view);
  MasterLeaguesTabType CurrentSelectedTab() const { return _currentSelectedTab; }

  // Both are locked until the popup is idle. A locked tab isn't even highlighted.
  void LockClicks() { _areButtonsLocked = true; }
  void UnlockClicks() { _areButtonsLocked = false; }
  bool AreClicksLocked() const { return _areButtonsLocked; }
  void LockTabSwitch() { _areTabsLocked = true; }
  void UnlockTabSwitch() { _areTabsLocked = false; }

  /// Does nothing while they are paused.
  void StartRewardsParticles() const;
  void StopRewardsParticles() const;
  void PauseRewardsParticles();
  /// They start again with the next StartRewardsParticles.
  void ResumeRewardsParticles() { _areParticlesPaused = false; }

  /// None without a popup.
  MasterLeagueWheelView* Wheel() const { return _view ? &_view->Wheel() : nullptr; }

 private:
  void ResetView();
  void SelectTab(MasterLeaguesTabType tab);
  void PassOn(Event<>& from, const Event<>& to);

  VersionedDisposing _versionedDisposing;
  Engine::Link<MasterLeagueStateView> _view;
  std::vector<Subscription> _presses;
  MasterLeaguesTabType _currentSelectedTab = MasterLeaguesTabType::MastersLeague;
  bool _areButtonsLocked = true, _areTabsLocked = true, _areParticlesPaused = false;
};

}  // namespace Features::MasterLeagues
