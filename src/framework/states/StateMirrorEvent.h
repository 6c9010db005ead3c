#pragma once
#include "framework/controllers/ControllerEvent.h"

/// Carries an event to controllers that are not above its sender: on its way up each RootState with a payload offers
/// the event to all below it. BubbleEvent(StateMirrorEvent(*this, ShowGemsEvent()));
class StateMirrorEvent final : public ControllerEvent {
 public:
  template <class E>
  StateMirrorEvent(ControllerBase& sender, E certainEvent)
      : ControllerEvent(sender), _certainEvent(std::make_shared<E>(std::move(certainEvent))) {}
  const ControllerEvent& CertainEvent() const { return *_certainEvent; }

 private:
  Ref<const ControllerEvent> _certainEvent;
};
