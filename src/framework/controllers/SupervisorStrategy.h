#pragma once
#include <exception>
#include <functional>

class ControllerBase;

/// What happens when a step of a controller's life fails.
enum class Directive {
  None,      ///< as if nothing had happened
  Resume,    ///< a warning; the step counts as ended
  Restart,   ///< the failed child is made anew
  Escalate,  ///< the controller is Faulted, its parent hears of it, the failure goes to the task that awaits the step
  Stop,      ///< a warning; the controller is stopped
};

struct ISupervisorStrategy {
  virtual ~ISupervisorStrategy() = default;
  /// A restart makes every child anew, not only the failed one.
  virtual bool IsDependChildren() const = 0;
  /// Restarts of one child, counted by its path. The first one is always done.
  virtual int MaxNumberOfRetries() const = 0;
  virtual Directive HandleException(ControllerBase& controller, const std::exception_ptr& failure) = 0;
};

/// The usual decision: a cancelled controller stops, a controller outside of the tree does nothing, a child that asks
/// for it is restarted, everything else escalates. A handler may decide before, unless it answers None.
class SupervisorStrategy : public ISupervisorStrategy {
 public:
  using Handler = std::function<Directive(const std::exception_ptr&)>;
  int MaxNumberOfRetries() const final { return _maxNumberOfRetries; }
  Directive HandleException(ControllerBase& controller, const std::exception_ptr& failure) final;

 protected:
  SupervisorStrategy(Handler handler, int maxNumberOfRetries)
      : _handler(std::move(handler)), _maxNumberOfRetries(maxNumberOfRetries) {}

 private:
  Handler _handler;
  int _maxNumberOfRetries;
};

/// Restarts the failed child.
class OneForOneSupervisorStrategy final : public SupervisorStrategy {
 public:
  explicit OneForOneSupervisorStrategy(Handler handler = nullptr, int maxNumberOfRetries = 1)
      : SupervisorStrategy(std::move(handler), maxNumberOfRetries) {}
  bool IsDependChildren() const override { return false; }
};

/// Restarts all children together.
class OneForAllSupervisorStrategy final : public SupervisorStrategy {
 public:
  explicit OneForAllSupervisorStrategy(Handler handler = nullptr, int maxNumberOfRetries = 1)
      : SupervisorStrategy(std::move(handler), maxNumberOfRetries) {}
  bool IsDependChildren() const override { return true; }
};

/// Any failure only stops the controller; no ancestor hears of it.
class IgnoreSupervisorStrategy : public ISupervisorStrategy {
 public:
  bool IsDependChildren() const override { return false; }
  int MaxNumberOfRetries() const override { return 0; }
  Directive HandleException(ControllerBase&, const std::exception_ptr&) override { return Directive::Stop; }
};
