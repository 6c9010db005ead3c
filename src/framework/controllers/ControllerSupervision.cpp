// What a controller does when one of its steps fails.
#include "framework/controllers/ControllerBase.h"
#include "framework/controllers/ControllerErrors.h"
#include "framework/controllers/ControllerSystem.h"

ISupervisorStrategy& ControllerBase::Supervisor() {
  if (!_system) SetSupervisorStrategy(std::make_shared<OneForOneSupervisorStrategy>());  // it is outside of the tree
  // The system is asked only if no strategy is set yet, and its answer is kept, so one that the
  // controller set for itself wins.
  if (!_supervisorStrategy) _supervisorStrategy = _system->GetSupervisorStrategy(*this);
  return *_supervisorStrategy;
}

void ControllerBase::LogError(const std::exception_ptr&) {}

void ControllerBase::LogFailure(LogLevel level, const std::exception_ptr& failure) {
  Logger().Log(level, "Controller '" + FullName() + "'", failure);
}

Task<> ControllerBase::Process(Task<> step) {
  // A catch block cannot contain co_await, so the failure is carried out of it and handled below.
  // Whoever awaits this step sees a failure only if HandleFailure throws; otherwise the step looks
  // finished.
  std::exception_ptr failure;
  try {
    co_await std::move(step);
  } catch (...) {
    failure = std::current_exception();
  }
  if (failure) co_await HandleFailure(std::move(failure));
}

Task<> ControllerBase::HandleFailure(std::exception_ptr failure) {
  switch (Supervisor().HandleException(*this, failure)) {
    case Directive::None: break;
    case Directive::Resume: LogFailure(LogLevel::Warning, failure); break;
    case Directive::Restart: co_await RestartProcess(std::move(failure)); break;
    case Directive::Stop:
      LogFailure(LogLevel::Warning, failure);
      // Stop is refused in states such as Initialized or Stopped, so there the failure is only
      // logged.
      if (_state == ControllerState::Running) co_await Stop(true);
      break;
    case Directive::Escalate:
      // The state is set before the event, so ancestors that hear of it find the sender Faulted
      // already, and they hear before the failure itself reaches the parent.
      SetState(ControllerState::Faulted);
      BubbleEvent(ControllerFailedEvent(*this));
      // The wrapper of a child's failure: the child has logged what is inside.
      if (!As<ControllerUnhandledException>(failure)) LogFailure(LogLevel::Error, failure);
      LogError(failure);
      auto* own = As<ControllerException>(failure);
      // A failure that names this controller goes up as it is. Others are wrapped, so each level
      // puts its own path in front of the message.
      if (own && own->Controller().get() == this) std::rethrow_exception(failure);
      throw ControllerUnhandledException(*this, failure, "Unhandled Exception Occured.");
  }
}

Task<> ControllerBase::RestartProcess(std::exception_ptr failure) {
  // A ControllerException is read as a request about the controller it names; any other failure
  // means that this controller itself has to be replaced.
  auto* request = As<ControllerException>(failure);
  if (!request) {  // it is this controller that has to be made anew: its parent's work
    LogFailure(LogLevel::Warning, failure);
    SetState(ControllerState::Faulted);
    throw ControllerRestartException(*this, failure);
  }
  auto child = request->Controller();
  if (!child) {  // it is gone, and with it the way to make another one
    LogFailure(LogLevel::Warning, failure);
    co_return;
  }
  // Counted by path, because the new child is another object. With a limit of 1, the first request
  // stores 1 and the next at the same path finds 1 >= 1 and gives up without throwing.
  auto known = _restartChildCounts.find(child->FullName());
  if (known == _restartChildCounts.end()) {
    _restartChildCounts[child->FullName()] = 1;
  } else if (known->second >= Supervisor().MaxNumberOfRetries()) {
    Logger().Error("Restart Controller limit exceeded '" + FullName() + "'", failure);
    co_return;
  } else {
    ++known->second;
  }

  auto token = GetCancellationToken();
  if (Supervisor().IsDependChildren()) {
    // A copy, because Restore takes the old child out of the list and appends the new one while
    // this loop runs.
    auto children = _children.Controllers();
    for (auto& each : children) co_await Process(RestartChild(each, token));
  } else {
    co_await Process(RestartChild(child, token));
  }
}

Task<> ControllerBase::RestartChild(Ref<ControllerBase> child, CancellationToken token) {
  Ref<ControllerBase> made;
  try {
    made = _children.Restore(child);
    co_await InitializeRestored(*made, token);
    // If the parent failed before it was Running, the new child is only initialized here.
    if (_state == ControllerState::Running) co_await made->Execute(token);
  } catch (...) {
    // Whatever fails becomes a new restart request, so the Process around this call puts it to the
    // supervisor again.
    throw ControllerRestartException(*child, std::current_exception());
  }
  BubbleEvent(ControllerRestartEvent(*made));
}
