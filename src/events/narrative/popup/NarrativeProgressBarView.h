#pragma once
#include "assets/provider/ViewTemplate.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "events/narrative/config/NarrativeConfig.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/Shine.h"

namespace Features::Narrative {

/// A gift box on the bar.
class NarrativeMilestoneIconView : public Engine::Component {
 public:
  NarrativeMilestoneDto Milestone;
  Event<>& Clicked() const { return _button->Clicked; }

  Task<> Show(CancellationToken token);
  void ShowImmediately() const;
  Task<> Hide(CancellationToken token);
  /// The next box to be reached wiggles, and shines now and then.
  void SetIdleState();

  /// Only the final box has one; the tooltips of the others lie in the bar.
  Engine::Link<Engine::Node> TooltipParent() const { return _tooltipParent; }
  Engine::vec2 TooltipParentPosition() const { return _tooltipAnchor->AnchoredPosition(); }

  static void Describe(Fields<NarrativeMilestoneIconView>& f);

 private:
  Engine::Link<Engine::Node> _tooltipParent, _tooltipAnchor;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::ShinyGraphicAnimator> _shinyAnimator;
  Engine::Link<Common::Audio> _shinyAudio;
  Subscription _shines;
};

/// The viewed energy against the cap, with a gift box for each milestone that is still ahead.
class NarrativeProgressBarView : public Engine::Component {
 public:
  Event<NarrativeMilestoneIconView&> MilestoneIconClicked;

  Engine::Node& FillAreaTransform() const { return *_fillArea; }
  Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }

  void SetProgress(int currentBalance, int cap);
  /// Once, after SetProgress. The boxes are hidden until one of the next two is called.
  void SetMilestones(const NarrativeConfig& config, const Common::ViewTemplate<NarrativeMilestoneIconView>& icon);
  void SetGiftBoxesVisible() const;
  Task<> ShowGiftBoxes(CancellationToken token);
  /// Fills on; the boxes that it reaches go.
  Task<> IncreaseProgress(int points, CancellationToken token);
  void LaunchIdleState(int energyBalance) const;

  /// Counted from the middle of the bar.
  static int GetMilestoneRelatedIconPositionX(float barWidth, int index, int cap);

  static void Describe(Fields<NarrativeProgressBarView>& f);

 private:
  void AddIcon(NarrativeMilestoneIconView& icon, NarrativeMilestoneDto milestone);
  void Reach(int balance, const CancellationToken& token);
  void WriteCounter() const;

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Text> _counterText;
  Engine::Link<Engine::Slider> _slider;
  Engine::Link<Engine::Node> _fillArea, _decoPrize;
  Engine::Link<NarrativeMilestoneIconView> _finalMilestoneIcon;
  Engine::Link<Common::Audio> _fillAudio;
  std::vector<Engine::Link<NarrativeMilestoneIconView>> _icons;  // those ahead, the final one last
  std::vector<Subscription> _clicks;
  int _cap = 1, _currentBalance = 0;
};

}  // namespace Features::Narrative
