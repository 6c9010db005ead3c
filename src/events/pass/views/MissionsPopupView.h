#pragma once

#include "events/pass/MissionsBadgeViews.h"
#include "events/pass/views/MissionPointsMeterView.h"
#include "events/pass/views/MissionsTabView.h"
#include "events/pass/views/RewardsTabView.h"
#include "presentation/components/Controls.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Missions {

inline constexpr int kMissionsTab = 0, kRewardsTab = 1;

class NarrativeButtonView : public Engine::Component {
 public:
  Engine::Button& Button() const { return *_button; }
  const auto& DynamicView() const { return _dynamicView; }
  void SetBellAmount(int amount) const;
  static void Describe(Fields<NarrativeButtonView>& f);

 private:
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Node> _bellRoot;
  Engine::Link<Engine::Text> _bellNumber;
  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
};

/// The golden ticket's panels, one on each tab. It stands above both tabs, so it keeps its look when they change.
class MissionsGoldenTicketView : public Engine::Component {
 public:
  Task<> PlayToActiveTicket(CancellationToken token) const;
  void PlayToActiveTicketInstantly() const { Play("active_instant"); }
  void PlayTutorialShowBar() const { Play("golden_ticket_tutorial_show"); }
  void PlayTutorialHideBar() const { Play("golden_ticket_tutorial_hide"); }
  void PlayTicketParticles() const { _particlesHolder->SetActive(true); }
  static void Describe(Fields<MissionsGoldenTicketView>& f);

 private:
  void Play(std::string_view state) const;

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _particlesHolder;
};

class MissionsPopupView : public Common::UIWindow, public Engine::IPointerClick {
 public:
  Event<> CloseClicked, InfoClicked, NarrativeClicked, GetGoldenTicketClicked;
  /// Raised after each of those, after a tab that the player has chosen, and for a tap on the popup itself.
  Event<> PopupClicked;

  /// Times are the seconds that are left.
  Task<> Initialize(bool isPremiumValid, double trailTimeLeft, double missionsTimeLeft);
  void UpdateMissionsTimer(double time) const;
  void UpdateTrailTimer(double time) const { _trailTimerView->UpdateTimer(time); }

  // The popup's flow calls these. They leave the tabs disabled.
  Task<> SwitchToRewardsTab(int viewedMilestoneIndex, CancellationToken token);
  Task<> SwitchToMissionsTab(CancellationToken token) { return SwitchTab(kMissionsTab, {}, std::move(token)); }

  Task<> PlayRibbonShowAnimation(CancellationToken token) const;
  void ShowRibbonsInstantly() const { _ribbonsAnimator->Play("show_instant"); }

  /// The parent of dialogs and tooltips: it lies in the middle of the popup, above all else.
  Engine::Node& Foreground() const { return *_foreground; }
  Engine::Node& MissionsTabButton() const { return *_missionsTabButtonTransform; }
  Common::TabsGroupView& Tabs() const { return *_tabsGroupView; }
  MissionPointsMeterView& Meter() const { return *_missionPointsMeterView; }
  MissionsTabView& MissionsTab() const { return *_missionsTabView; }
  RewardsTabView& RewardsTab() const { return *_rewardsTabView; }
  MissionsGoldenTicketView& GoldenTicket() const { return *_goldenTicketView; }
  NarrativeButtonView& NarrativeButton() const { return *_narrativeButton; }

  void OnPointerClick(Engine::PointerEvent&) override { PopupClicked(); }
  static void Describe(Fields<MissionsPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Task<> SwitchTab(int tabId, std::optional<int> milestoneIndex, CancellationToken token);

  Engine::Link<Engine::Button> _closeButton, _fadeButton, _infoButton;
  std::vector<Engine::Link<Engine::Button>> _getGoldenTicketButtons;
  std::vector<Engine::Link<Engine::Node>> _goldenTicketWidgets;
  Engine::Link<Engine::Node> _freeTrailWidget, _missionsTabButtonTransform, _foreground;
  Engine::Link<Engine::Text> _missionsTimerField;
  Engine::Link<Engine::Animator> _tabsAnimator, _ribbonsAnimator;
  Engine::Link<Common::Audio> _tabSwitchAudio;
  Engine::Link<Common::TabsGroupView> _tabsGroupView;
  Engine::Link<TrailTimerView> _trailTimerView;
  Engine::Link<MissionPointsMeterView> _missionPointsMeterView;
  Engine::Link<MissionsTabView> _missionsTabView;
  Engine::Link<RewardsTabView> _rewardsTabView;
  Engine::Link<MissionsGoldenTicketView> _goldenTicketView;
  Engine::Link<NarrativeButtonView> _narrativeButton;
  Subscription _tabChoices;
};

}  // namespace Features::Missions
