/*
 * Picks the directive for a failure by the first rule that matches; the handler comes first,
 * escalation last.
 */
#include "framework/controllers/SupervisorStrategy.h"

#include "framework/controllers/ControllerBase.h"
#include "framework/controllers/ControllerErrors.h"

Directive SupervisorStrategy::HandleException(ControllerBase& controller, const std::exception_ptr& failure) {
  if (_handler) {
    if (auto directive = _handler(failure); directive != Directive::None) return directive;
  }
  if (IsCancellation(failure)) {
    // Cancelled while Running, the controller stops; in another state, such as Initialized, there
    // is nothing running to stop.
    return controller.CurrentState() == ControllerState::Running ? Directive::Stop : Directive::Resume;
  }
  if (As<ControllerOutsideOfTreeException>(failure)) return Directive::Resume;
  if (As<ControllerRestartException>(failure)) return Directive::Restart;
  return Directive::Escalate;
}
