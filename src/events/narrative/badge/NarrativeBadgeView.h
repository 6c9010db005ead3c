/*
 * Shows the number of waiting pieces on the badge's bell and lends its timer and skin views to the
 * controller that drives them.
 */
#pragma once
#include "engine/text/Text.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/skins/DynamicView.h"
#include "presentation/timers/AnimatedTimer.h"

namespace Features::Narrative {

class NarrativeBadgeView : public Common::BadgeView {
 public:
  // Both getters dereference their links untested, so the links must be set before use.
  Common::AnimatedTimerView& TimerView() const { return *_timerView; }
  Common::DynamicAssets::DynamicView& DynamicView() const { return *_dynamicView; }
  /// The pieces that wait; 0 hides the bell.
  void SetBellAmount(int amount) const {
    // The text is written even when the bell is hidden.
    _bellRoot->SetActive(amount != 0);
    _bellText->Set(std::to_string(amount));
  }

  // Binds each link by name; the strings must stay equal to those in the stored data.
  static void Describe(Fields<NarrativeBadgeView>& f) {
    f.Base<BadgeView>();
    f("_timerView", &NarrativeBadgeView::_timerView);
    f("_dynamicView", &NarrativeBadgeView::_dynamicView);
    f("_bellRoot", &NarrativeBadgeView::_bellRoot);
    f("_bellText", &NarrativeBadgeView::_bellText);
  }

 private:
  Engine::Link<Common::AnimatedTimerView> _timerView;
  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
  Engine::Link<Engine::Node> _bellRoot;
  Engine::Link<Engine::Text> _bellText;
};

}  // namespace Features::Narrative
