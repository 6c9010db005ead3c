#pragma once
#include "framework/controllers/Controller.h"

/// The top of the tree. The application derives its root from it.
class RootController : public Controller<> {
 public:
  /// The root that runs now, or none.
  static Ref<RootController> Instance();
  /// Told of it, and of none when it has stopped.
  static Event<Ref<RootController>>& Initialized();

 protected:
  explicit RootController(Ref<IControllerSystem> system) { BecomeRoot(std::move(system)); }
  static void SetInstance(Ref<RootController> root);

  /// An event that no controller has handled.
  virtual void UnhandledEvent(const ControllerEvent& event) = 0;

  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) final;
  /// Throws the failure on as it came: nobody above could look into a wrapper.
  void LogError(const std::exception_ptr& failure) override;
};
