#pragma once
#include <array>

#include "base/Event.h"

namespace Common::Meters {

enum class MeterViewNotifierId { Gems, DecoCurrency, PlayerIndicator };

/// A meter says here whether it is shown; the badges that make room for it listen.
struct IMeterViewNotifier {
  virtual ~IMeterViewNotifier() = default;
  virtual bool IsVisible() const = 0;
  /// Raises the event also when nothing has changed.
  virtual void NotifyAboutVisibilityChange(bool isVisible) = 0;
  Event<bool> OnVisibilityChanged;
};

class DefaultMeterViewNotifier : public Object, public IMeterViewNotifier {
 public:
  bool IsVisible() const override { return _isVisible; }
  void NotifyAboutVisibilityChange(bool isVisible) override { OnVisibilityChanged(_isVisible = isVisible); }

 private:
  bool _isVisible = false;
};

/// One notifier for each id, for the life of the application.
class MeterViewNotifiers : public Object {
 public:
  MeterViewNotifiers() {
    for (auto& notifier : _notifiers) notifier = std::make_shared<DefaultMeterViewNotifier>();
  }
  const Ref<IMeterViewNotifier>& Of(MeterViewNotifierId id) const { return _notifiers[size_t(id)]; }

 private:
  std::array<Ref<IMeterViewNotifier>, 3> _notifiers;
};

}  // namespace Common::Meters
