#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"

namespace Features::Playfield::Views {
class CardView;

namespace Visibility {
namespace Infrastructure {
/// How a card comes and goes. Cards may share one. Nobody waits for its tasks: the newest call for a card wins.
class ICardVisibility {
 public:
  virtual ~ICardVisibility() = default;
  virtual Task<> Hide(CardView& cardView, CancellationToken token) = 0;
  virtual Task<> Show(CardView& cardView, CancellationToken token) = 0;
};
}  // namespace Infrastructure

namespace Implementations {
/// Shows and hides the card at once.
class DefaultCardVisibilitySwitcher : public Object, public Infrastructure::ICardVisibility {
 public:
  Task<> Hide(CardView& cardView, CancellationToken token) override;
  Task<> Show(CardView& cardView, CancellationToken token) override;
};

/// Pops up out of nothing and shrinks away.
class MouseCardVisibilitySwitcher : public Object, public Infrastructure::ICardVisibility {
 public:
  explicit MouseCardVisibilitySwitcher(float delayHide, float timeScaleShow)
      : _delayHide(delayHide), _timeScaleShow(timeScaleShow) {}
  static Ref<MouseCardVisibilitySwitcher> MouseVisibilitySwitcher();
  static Ref<MouseCardVisibilitySwitcher> CheeseVisibilitySwitcher();
  Task<> Hide(CardView& cardView, CancellationToken token) override;
  Task<> Show(CardView& cardView, CancellationToken token) override;

 private:
  float _delayHide;      // seconds
  float _timeScaleShow;  // so many times faster
};

/// Only the picture of the front grows and shrinks.
class SquirrelCardVisibilitySwitcher final : public Object, public Infrastructure::ICardVisibility {
 public:
  Task<> Hide(CardView& cardView, CancellationToken token) override;
  Task<> Show(CardView& cardView, CancellationToken token) override;
};
}  // namespace Implementations
}  // namespace Visibility

}  // namespace Features::Playfield::Views
