#pragma once

#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "events/pass/views/MilestoneViews.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Missions {

/// The trail. It stands on the node of its scroll view, whose touches it hears too.
class RewardsTabView : public Engine::Component, public Engine::IDragPossible {
 public:
  struct ScrollSettings {
    float ScrollAnimationDefaultDuration = 3;  ///< for the whole trail
    float ScrollInitialHoldDuration = 0.3f;
    float MilestoneSpacingFreemium = 0, MilestoneSpacingPremium = 0;
    int MaxMilestoneIndexToScrollToBeginning = 2, LastMilestoneIndexOffsetForScroll = 2;
    float ScrollOffsetFromLeftSide = 50;
    static void Describe(Fields<ScrollSettings>& f);
  };

  Event<> ScrollDragInit;  ///< the player has touched the trail
  Event<> ScrollStarted;   ///< the trail moves by itself

  /// Ordered by their index. Below MilestonesParent they stand the other way round, so that a number covers the next
  /// bar.
  std::vector<Engine::Link<RegularMilestoneView>> MilestoneRegularViews;
  Engine::Link<MysteryDoorMilestoneView> MysteryDoorView;

  Engine::Node& MilestonesParent() const { return *_scrollRect->Content(); }
  bool IsTabActive() const { return Owner().IsActiveInTree(); }
  void PrepareMilestonesLayout(bool isPremium) const;
  void SetScrollEnabled(bool isEnabled) const { _scrollRect->SetEnabled(isEnabled); }
  /// None for the index of a door.
  RegularMilestoneView* GetMilestoneViewByIndex(int milestoneIndex) const;

  // Here the index of any door means the door. A move that is cancelled stops where it is, and ends normally.
  void SetScrollPositionToMilestone(int milestoneIndex) const;
  void SetScrollPositionToDoor() const { SetScrollPositionToMilestone(int(MilestoneRegularViews.size())); }
  Task<> MoveScrollToMilestone(int milestoneIndex, CancellationToken token);
  Task<> MoveScrollFromEndToCurrentMilestone(int currentMilestoneIndex, CancellationToken token);

  /// Fills the bars of completed milestones one after the other, or opens the door.
  Task<> PlayStartCompleteAnimation(MilestoneList completed, CancellationToken token);
  Task<> PlayEndCompleteAnimation(const MilestoneList& completed, CancellationToken token) const;

  void OnDragPossible(Engine::PointerEvent&) override { ScrollDragInit(); }
  static void Describe(Fields<RewardsTabView>& f);

 private:
  std::vector<Engine::Link<MilestoneView>> ViewsOf(const MilestoneList& milestones) const;
  float GetTargetScrollPosition(int milestoneIndex) const;
  Task<> MoveScrollPositionToMilestone(int milestoneIndex, Common::Audio& sound, float delay, CancellationToken token);

  std::vector<Engine::Link<Engine::Node>> _backgroundContainers;  // of a trail with a premium side
  Engine::Link<Engine::ScrollView> _scrollRect;
  Engine::Link<Engine::HorizontalLayoutGroup> _milestonesLayoutGroup;
  Engine::Link<Common::Audio> _animateScrollAudio, _focusOnMilestoneAudio;
  ScrollSettings _scrollSettings;
};

}  // namespace Features::Missions
