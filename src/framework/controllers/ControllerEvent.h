#pragma once
#include <utility>

#include "base/Object.h"

class ControllerBase;

/// What controllers tell their ancestors (BubbleEvent) and everything below them (DivingEvent).
class ControllerEvent {
 public:
  virtual ~ControllerEvent() = default;
  /// Who made it; none for a request whose sender does not matter, or when the sender is gone.
  Ref<ControllerBase> Sender() const { return _sender.lock(); }
  /// The event as an E, or none: if (auto* request = event.As<RequestStoreStateEvent>()) ...
  template <class E>
  const E* As() const {
    return dynamic_cast<const E*>(this);
  }

 protected:
  ControllerEvent() = default;
  explicit ControllerEvent(ControllerBase& sender);

 private:
  Weak<ControllerBase> _sender;
};

/// A request whose sender does not matter.
class AnonymousControllerEvent : public ControllerEvent {};

/// An event that carries something.
template <class T>
class ControllerEventWith : public ControllerEvent {
 public:
  explicit ControllerEventWith(T payload) : Payload(std::move(payload)) {}
  ControllerEventWith(ControllerBase& sender, T payload) : ControllerEvent(sender), Payload(std::move(payload)) {}
  T Payload;
};

// ---- what the tree itself tells

/// Its sender failed and can do no more.
class ControllerFailedEvent : public ControllerEvent {
 public:
  explicit ControllerFailedEvent(ControllerBase& failed) : ControllerEvent(failed) {}
};

/// Its sender was made in place of a failed child.
class ControllerRestartEvent : public ControllerEvent {
 public:
  explicit ControllerRestartEvent(ControllerBase& made) : ControllerEvent(made) {}
};

enum class ControllerChangingType { Attach, Detach };
/// Its sender got or lost a child.
class ControllerChangedInHierarchyEvent : public ControllerEvent {
 public:
  ControllerChangedInHierarchyEvent(ControllerBase& parent, ControllerChangingType type)
      : ControllerEvent(parent), ChangingType(type) {}
  ControllerChangingType ChangingType;
};
