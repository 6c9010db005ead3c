#pragma once
#include "base/Disposables.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"
#include "farm/season/api/IFarmAnalytics.h"

namespace Features::Farm {

class FarmRecompletionButtonView : public Engine::Component {
 public:
  Engine::Link<Engine::Button> RecompletionButton;
  static void Describe(Fields<FarmRecompletionButtonView>& f) {
    f("_recompletionButton", &FarmRecompletionButtonView::RecompletionButton);
  }
};

/// The button that offers to play a finished season again. One for the application; without a view it does nothing.
class FarmRecompletionButtonViewModel : public Object {
 public:
  explicit FarmRecompletionButtonViewModel(Ref<IFarmAnalytics> analytics) : _analytics(std::move(analytics)) {}

  Event<> RecompletionButtonClick;

  /// Serves the view until that is destroyed.
  void SetView(FarmRecompletionButtonView& view) {
    _view = view;
    _clicks = view.RecompletionButton->Clicked.Subscribe(this, [this] {
      _analytics->SendFarmRecompletionImpressionClick();
      RecompletionButtonClick();
    });
  }
  void SetEnabled(bool enabled) {
    if (_view) _view->Owner().SetActive(enabled);
  }

 private:
  Ref<IFarmAnalytics> _analytics;
  Engine::Link<FarmRecompletionButtonView> _view;
  Subscription _clicks;
};

}  // namespace Features::Farm
